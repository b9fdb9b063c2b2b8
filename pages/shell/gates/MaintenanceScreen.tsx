import { maintenanceStatusService } from '#core/flags/maintenanceStatusService.ts';
import { statusPageService } from '#core/flags/statusPageService.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { AuthCard } from '../entrance/AuthCard.tsx';
import { AuthFrame } from '../entrance/AuthFrame.tsx';
import { Curtain } from './Curtain.tsx';
import { maintenanceCopy } from './maintenance/maintenanceCopy.ts';

/** In place of the workspace while the service is being worked on. */
export function MaintenanceScreen() {
  const copy = maintenanceCopy(useLocale());
  const { detail, message, estimatedEndAt } = useStoreValue(maintenanceStatusService);
  return (
    <Curtain label={copy.maintenanceHeading}>
      <AuthFrame>
        <AuthCard
          icon="settings"
          eyebrow={copy.maintenanceLabel}
          title={copy.maintenanceHeading}
          subtitle={(detail !== 'statusOnly' && message) || copy.maintenanceBody}
        >
          {estimatedEndAt && (
            <p role="status" className="shell-auth-card-foot">
              {copy.maintenanceEnd({ date: dateTimeService.formatFullTimestamp(estimatedEndAt) })}
            </p>
          )}
          <Button kind="primary" size="l" onClick={() => maintenanceStatusService.refresh()}>
            {copy.retryStatus}
          </Button>
          {statusPageService.isConfigured() && (
            <Button size="l" onClick={() => void statusPageService.openStatusPage()}>
              {copy.systemStatus}
            </Button>
          )}
        </AuthCard>
      </AuthFrame>
    </Curtain>
  );
}
