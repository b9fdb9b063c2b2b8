import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useShell, useShellValue } from '../kernel/ShellProvider.tsx';
import { destinationForView, type NavigationDestination } from '../navigation/destinations.ts';
import { isOwnProfile, openOwnProfile, type Person } from './person.ts';
import { SidebarButton } from './SidebarButton.tsx';
import { DestinationButton } from './sidebar/DestinationButton.tsx';
import { useDestinations } from './sidebar/useDestinations.ts';
import { WebNavigationDrawer } from './WebNavigationDrawer.tsx';
import './WebTabBar.css';

/** Those with a tab of their own. The drawer has the others. */
const tabs: readonly NavigationDestination['key'][] = ['feed', 'dm', 'communities', 'discover'];
const isInDrawer = ({ key, section }: NavigationDestination) =>
  key === 'helpSupport' || (section === 'primary' && !tabs.includes(key));

/** Takes the sidebar's place in a browser window that is too narrow for one. */
export function WebTabBar({ person, onLogout }: { person: Person; onLogout: () => void }) {
  const { t } = useTranslation('navigation');
  const shell = useShell();
  const destinations = useDestinations();
  const view = useShellValue(
    shell => shell.navigation,
    place => place.view,
  );
  const isOwn = useShellValue(
    shell => shell.navigation,
    place => isOwnProfile(place, person.userId),
  );
  const [isOpen, setOpen] = useState(false);
  const button = (destination: NavigationDestination) => (
    <DestinationButton
      key={destination.key}
      destination={destination}
      current={destination.key === destinationForView(shell.features, view)}
    />
  );
  return (
    <nav className="shell-tab-bar" aria-label={t('sidebar.mainNavigation')}>
      {destinations.filter(({ key }) => tabs.includes(key)).map(button)}
      <SidebarButton
        data-nav-key="profile"
        current={isOwn}
        start={<Icon name="user" filled={isOwn} />}
        onClick={() => shell.use(openOwnProfile)(shell)}
      >
        {t('settings.Profile')}
      </SidebarButton>
      <IconButton
        icon="list"
        label={t('sidebar.utilities')}
        aria-expanded={isOpen}
        aria-controls="web-navigation-drawer"
        onClick={() => setOpen(true)}
      />
      <WebNavigationDrawer open={isOpen} onClose={() => setOpen(false)} onLogout={onLogout}>
        {destinations.filter(isInDrawer).map(button)}
      </WebNavigationDrawer>
    </nav>
  );
}
