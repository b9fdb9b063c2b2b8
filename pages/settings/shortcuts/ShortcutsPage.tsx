import type { NavigationDestinationKey } from '#core/config/releaseGates.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { listNavigationDestinations } from '#shell/navigation/destinations.ts';
import { openDestination } from '#shell/navigation/openDestination.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './ShortcutsPage.css';

const offered: readonly NavigationDestinationKey[] = ['events', 'bookmarks', 'helpSupport'];

/** Places that people look for in the settings although they lie elsewhere. */
export function ShortcutsPage() {
  const { t } = useTranslation('navigation');
  const shell = useShell();
  const destinations = listNavigationDestinations(t, shell).filter(({ key }) => offered.includes(key));

  return (
    <section>
      {destinations.map(({ key, icon, label, ariaLabel }) => (
        <button
          key={key}
          type="button"
          className="settings-shortcut"
          data-settings-shortcut={key}
          aria-label={ariaLabel}
          onClick={() => void openDestination(shell, key)}
        >
          <Icon name={icon} size={20} />
          {label}
          <Icon name="chevronRight" size="sm" />
        </button>
      ))}
    </section>
  );
}
