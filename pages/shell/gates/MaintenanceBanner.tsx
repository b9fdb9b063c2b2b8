import { maintenanceStatusService } from '#core/flags/maintenanceStatusService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { maintenanceCopy } from './maintenance/maintenanceCopy.ts';

/** Something of the service doesn't work as it should. */
export function MaintenanceBanner() {
  const { t, locale } = useTranslation('common');
  const copy = maintenanceCopy(locale);
  const { detail, message } = useStoreValue(maintenanceStatusService);
  const texts: Partial<Record<NonNullable<typeof detail>, string>> = {
    probeNotConfigured: copy.statusProbeNotConfigured,
    statusOnly: copy.maintenanceDegraded,
  };
  return (
    <Notice
      tone="warning"
      icon="bell"
      className="shell-banner"
      action={{ label: t('action.retry'), onSelect: () => void maintenanceStatusService.refresh() }}
    >
      {(detail && texts[detail]) ?? message}
    </Notice>
  );
}
