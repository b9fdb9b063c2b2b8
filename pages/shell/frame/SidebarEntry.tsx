import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Count } from '#ui/controls/Count.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { useShellValue } from '../kernel/ShellProvider.tsx';
import type { ViewName } from '../navigation/places.ts';
import { SidebarButton } from './SidebarButton.tsx';

interface SidebarEntryProps {
  name: string;
  label: string;
  icon: IconName;
  /** The entry is marked while the person is there. */
  view: ViewName;
  /** How many of what wait there. */
  waiting?: { readonly count: number; readonly what: string };
  compact: boolean;
  onOpen: () => void;
}

/** What an area adds below the destinations that everybody has. */
export function SidebarEntry({ name, label, icon, view, waiting, compact, onOpen }: SidebarEntryProps) {
  const { t } = useTranslation('navigation');
  const isOpen = useShellValue(
    shell => shell.navigation,
    place => place.view === view,
  );
  return (
    <div className="shell-sidebar-destinations">
      <SidebarButton
        data-nav-key={name}
        current={isOpen}
        aria-label={label}
        aria-description={
          waiting?.count ? t('badge.value', { destination: waiting.what, value: waiting.count }) : undefined
        }
        tooltip={compact ? label : undefined}
        start={<Icon name={icon} filled={isOpen} />}
        end={waiting && <Count value={waiting.count} />}
        onClick={onOpen}
      >
        {label}
      </SidebarButton>
    </div>
  );
}
