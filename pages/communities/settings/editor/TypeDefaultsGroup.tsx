import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import type { CommunityTypeSettings } from '../../records/communityTypeSettings.ts';
import { PodcastDefaults } from './PodcastDefaults.tsx';
import { RadioDefaults } from './RadioDefaults.tsx';
import { SettingsGroup } from './SettingsGroup.tsx';
import type { SettingsGroupProps } from './settingsDraft.ts';
import { TextDefaults } from './TextDefaults.tsx';

const titles = {
  text: 'communitySettings.textDefaults',
  radio: 'communitySettings.radioDefaults',
  podcast: 'communitySettings.podcastDefaults',
} as const;

export interface TypeDefaultsProps<Settings> {
  settings: Settings;
  disabled: boolean;
  onChange(settings: Settings): void;
}

/** What only communities of this kind have. */
export function TypeDefaultsGroup({ draft, disabled, onChange }: SettingsGroupProps) {
  const { t } = useTranslation('common');
  const { typeSettings: settings } = draft;
  const change = (typeSettings: CommunityTypeSettings) => onChange({ typeSettings });
  const shared = { disabled, onChange: change };
  return (
    <SettingsGroup title={t(titles[settings.kind])} hint={t('communitySettings.defaultsDescription')}>
      {isReleaseFeatureEnabled('voiceRooms') && (
        <Checkbox
          label={t('communitySettings.normalVoice')}
          checked={settings.voiceRoomsEnabled}
          disabled={disabled}
          onChange={voiceRoomsEnabled => change({ ...settings, voiceRoomsEnabled })}
        />
      )}
      {settings.kind === 'text' && <TextDefaults {...shared} settings={settings} />}
      {settings.kind === 'radio' && <RadioDefaults {...shared} settings={settings} />}
      {settings.kind === 'podcast' && <PodcastDefaults {...shared} settings={settings} />}
    </SettingsGroup>
  );
}
