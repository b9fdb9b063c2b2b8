import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Drawer } from '#ui/layers/Drawer.tsx';
import { useShell, useShellValue } from '../kernel/ShellProvider.tsx';
import { destinationForView, type NavigationDestination } from '../navigation/destinations.ts';
import { isOwnProfile, openOwnProfile, type Person } from './person.ts';
import { SidebarButton } from './SidebarButton.tsx';
import { DestinationButton } from './sidebar/DestinationButton.tsx';
import { useDestinations } from './sidebar/useDestinations.ts';
import './WebTabBar.css';

/** Those with a tab of their own. The drawer has the others. */
const tabs: readonly NavigationDestination['key'][] = ['feed', 'dm', 'communities', 'discover'];
const isInDrawer = ({ key, section }: NavigationDestination) =>
  key === 'helpSupport' || (section === 'primary' && !tabs.includes(key));

/** Takes the sidebar's place in a browser window that is too narrow for one. */
export function WebTabBar({ person, onLogout }: { person: Person; onLogout: () => void }) {
  const { t } = useTranslation('navigation');
  const { t: tCommon } = useTranslation('common');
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
  const close = () => setOpen(false);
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
      <IconButton icon="list" label={t('sidebar.utilities')} aria-expanded={isOpen} onClick={() => setOpen(true)} />
      <Drawer open={isOpen} onClose={close} label={t('sidebar.utilities')} side="left" className="shell-drawer">
        <h2>
          <BrandMark />
          Corvela
          <IconButton icon="close" label={tCommon('action.close')} data-dialog-initial-focus onClick={close} />
        </h2>
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: the buttons inside answer to keys */}
        <nav aria-label={t('sidebar.utilities')} onClick={close}>
          {destinations.filter(isInDrawer).map(button)}
          <SidebarButton
            data-nav-key="settings"
            start={<Icon name="settings" />}
            onClick={() => shell.overlays.openSettings()}
          >
            {t('nav.settings.label')}
          </SidebarButton>
          <SidebarButton start={<Icon name="logout" />} onClick={onLogout}>
            {t('sidebar.logout')}
          </SidebarButton>
        </nav>
      </Drawer>
    </nav>
  );
}
