import { useState } from 'react';
import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import { crashReporterService } from '#core/recovery/crashReporterService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { ExternalAnalyticsToggle } from './ExternalAnalyticsToggle.tsx';
import { ExternalErrorReportToggle } from './ExternalErrorReportToggle.tsx';

/**
 * What Corvela may note of its own running. Each kind stays on this device unless a second switch lets it leave, and that
 * one can always be taken back. Both services answer what they have kept, which is what the switches show.
 */
export function ConsentSwitches() {
  const { t } = useSettingsTranslation();
  const [isCounting, setCounting] = useState(analyticsService.isEnabled);
  const [isReporting, setReporting] = useState(() => crashReporterService.getStatus().enabled);

  function count(isWanted: boolean) {
    const isOn = analyticsService.setEnabled(isWanted);
    setCounting(isOn);
    if (isOn === isWanted) pushToast(t(isOn ? 'toast.analyticsEnabled' : 'toast.analyticsDisabled'), 'success');
  }
  function report(isWanted: boolean) {
    const isOn = crashReporterService.setEnabled(isWanted);
    setReporting(isOn);
    if (isOn === isWanted) {
      pushToast(t(isOn ? 'toast.crashReportingEnabled' : 'toast.crashReportingDisabled'), 'success');
    }
  }

  return (
    <section id="privacy-diagnostics">
      <h3>{t('privacy.diagnostics.title')}</h3>
      <p>{t('privacy.diagnostics.hint')}</p>
      <Switch
        label={t('privacy.analytics.label')}
        hint={t('privacy.analytics.hint')}
        checked={isCounting}
        onChange={count}
      />
      <ExternalAnalyticsToggle localEnabled={isCounting} />
      <Switch
        label={t('privacy.crashReports.label')}
        hint={t('privacy.crashReports.hint')}
        checked={isReporting}
        onChange={report}
      />
      <ExternalErrorReportToggle localEnabled={isReporting} />
    </section>
  );
}
