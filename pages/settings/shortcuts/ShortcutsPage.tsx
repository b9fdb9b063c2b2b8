import type { NavigationDestinationKey } from '#core/config/releaseGates.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { listNavigationDestinations } from '#shell/navigation/destinations.ts';
import { openDestination } from '#shell/navigation/openDestination.ts';
import { Shortcut } from './Shortcut.tsx';
import { settingsShortcuts } from './settingsShortcuts.ts';

const offered: readonly NavigationDestinationKey[] = ['events', 'bookmarks', 'helpSupport'];

/** Places that people look for in the settings although they lie elsewhere. */
export function ShortcutsPage() {
  const { t } = useTranslation('navigation');
  const shell = useShell();
  const destinations = listNavigationDestinations(t, shell).filter(({ key }) => offered.includes(key));

  return (
    <section>
      {destinations.map(({ key, icon, label, ariaLabel }) => (
        <Shortcut
          key={key}
          name={key}
          icon={icon}
          label={label}
          ariaLabel={ariaLabel}
          onOpen={() => void openDestination(shell, key)}
        />
      ))}
      <SlotPlace slot={settingsShortcuts} props={{}} />
    </section>
  );
}
