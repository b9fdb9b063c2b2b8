import { settingsGroupLabel, settingsSectionLabel } from '#core/settings/settingsI18n.ts';
import { resolveSettingsSection, SETTINGS_NAV_GROUPS } from '#core/settings/settingsSections.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { PathGroup } from '#ui/layout/PathGroup.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import type { SettingsPage } from '../settingsPages.ts';
import './SectionList.css';

interface SectionListProps {
  pages: readonly SettingsPage[];
  current: SettingsPage;
  onOpen(page: SettingsPage): void;
}

/** The sections by group. Smaller ones follow the section that they belong to. */
export function SectionList({ pages, current, onOpen }: SectionListProps) {
  const { locale } = useSettingsTranslation();
  return SETTINGS_NAV_GROUPS.map(({ id, sections }) => {
    const rows = sections.flatMap(host => {
      const [own, smaller] = [pages.filter(page => page.section === host), pages.filter(page => isPartOf(page, host))];
      return [...own, ...smaller];
    });
    return (
      rows.length > 0 && (
        <PathGroup key={id} title={settingsGroupLabel(id, locale)}>
          {rows.map(page => (
            <PathItem
              key={page.section}
              icon={page.icon}
              className={page === current ? 'active' : undefined}
              data-part={isPartOf(page, resolveSettingsSection(page.section))}
              data-settings-section={page.section}
              current={page === current}
              onClick={() => onOpen(page)}
            >
              {settingsSectionLabel(page.section, locale)}
            </PathItem>
          ))}
        </PathGroup>
      )
    );
  });
}

const isPartOf = ({ section }: SettingsPage, host: string) =>
  section !== host && resolveSettingsSection(section) === host;
