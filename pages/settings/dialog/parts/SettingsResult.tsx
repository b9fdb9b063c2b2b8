import { settingsSectionLabel } from '#core/settings/settingsI18n.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import type { SettingsSearchEntry } from '../../search/settingsSearchIndex.ts';
import './SettingsResult.css';

interface SettingsResultProps {
  entry: SettingsSearchEntry;
  onOpen: () => void;
}

export function SettingsResult({ entry, onOpen }: SettingsResultProps) {
  const { t, locale } = useSettingsTranslation();
  const title = t(entry.title);
  const section = settingsSectionLabel(entry.section, locale);
  return (
    <button type="button" className="ui-path settings-result" data-arrow-stop onClick={onOpen}>
      {title}
      {section !== title && <small>{section}</small>}
    </button>
  );
}
