import '#i18n/locales/runningEnglish.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SidebarEntry } from '#shell/frame/SidebarEntry.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

/** The way to the operations center, for those who run the service. */
export function CenterButton({ compact }: { compact: boolean }) {
  const { t } = useTranslation('operations');
  const { navigation } = useShell();
  return (
    <SidebarEntry
      name="operations"
      label={t('center')}
      icon="shield"
      view="rootPanel"
      compact={compact}
      onOpen={() => void navigation.open({ view: 'rootPanel', returnTo: navigation.getSnapshot() })}
    />
  );
}
