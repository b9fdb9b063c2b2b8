import '#i18n/locales/runningEnglish.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SidebarEntry } from '#shell/frame/SidebarEntry.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** The way to the numbers of the service, for its administrators. */
export function AdminButton({ compact }: { compact: boolean }) {
  const { t } = useTranslation('admin');
  const { navigation } = useShell();
  function open() {
    const returnTo = navigation.getSnapshot();
    if (returnTo.view !== 'adminPanel') void navigation.open({ view: 'adminPanel', returnTo });
  }
  return (
    <SidebarEntry name="admin" label={t('title')} icon="chartBar" view="adminPanel" compact={compact} onOpen={open} />
  );
}
