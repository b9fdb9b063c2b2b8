import '#i18n/locales/workEnglish.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SidebarButton } from '#shell/frame/SidebarButton.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import './CenterButton.css';

/** The way to the operations center, for those who run the service. */
export function CenterButton({ compact }: { compact: boolean }) {
  const { t } = useTranslation('operations');
  const { navigation } = useShell();
  return (
    <div className="operator-center-button">
      <SidebarButton
        data-nav-key="operations"
        aria-label={t('center')}
        tooltip={compact ? t('center') : undefined}
        start={<Icon name="shield" />}
        onClick={() => void navigation.open({ view: 'rootPanel', returnTo: navigation.getSnapshot() })}
      >
        {t('center')}
      </SidebarButton>
    </div>
  );
}
