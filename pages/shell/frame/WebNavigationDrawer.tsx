import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Drawer } from '#ui/layers/Drawer.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import { SidebarButton } from './SidebarButton.tsx';
import './WebNavigationDrawer.css';

interface WebNavigationDrawerProps {
  open: boolean;
  onClose: () => void;
  onLogout: () => void;
  /** The places that have no tab of their own. */
  children: ReactNode;
}

/** Whatever is chosen in it closes it. */
export function WebNavigationDrawer({ open, onClose, onLogout, children }: WebNavigationDrawerProps) {
  const { t } = useTranslation('navigation');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  return (
    <Drawer open={open} onClose={onClose} label={t('sidebar.utilities')} side="left" className="shell-drawer">
      <h2>
        <BrandMark />
        Corvela
        <IconButton icon="close" label={tCommon('action.close')} data-dialog-initial-focus onClick={onClose} />
      </h2>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the buttons inside answer to keys */}
      <nav id="web-navigation-drawer" aria-label={t('sidebar.utilities')} onClick={onClose}>
        {children}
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
  );
}
