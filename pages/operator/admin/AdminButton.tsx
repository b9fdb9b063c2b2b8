import '#i18n/locales/workEnglish.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SidebarButton } from '#shell/frame/SidebarButton.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import './AdminButton.css';

/** The way to the numbers of the service, for its administrators. */
export function AdminButton({ compact }: { compact: boolean }) {
  const { t } = useTranslation('admin');
  const { navigation } = useShell();
  const isOpen = useShellValue(
    shell => shell.navigation,
    ({ view }) => view === 'adminPanel',
  );
  return (
    <div className="operator-admin-button">
      <SidebarButton
        data-nav-key="admin"
        current={isOpen}
        aria-label={t('title')}
        tooltip={compact ? t('title') : undefined}
        start={<Icon name="chartBar" filled={isOpen} />}
        onClick={() => void navigation.open('adminPanel')}
      >
        {t('title')}
      </SidebarButton>
    </div>
  );
}
