/*
 * Shows the switch for sending crash reports and names the provider in its label; the state
 * follows the service's answer, so a refused change shows as refused.
 */
import { useState } from 'react';
import { crashReporterService } from '#core/recovery/crashReporterService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { Switch } from '#ui/choices/Switch.tsx';

/** Lets crash reports leave this device. Nothing where nobody would take them. */
export function ExternalErrorReportToggle({ localEnabled }: { localEnabled: boolean }) {
  const { t } = useSettingsTranslation();
  const [isSent, setSent] = useState(crashReporterService.isExternalSendingEnabled);
  const { providerConfigured, provider } = crashReporterService.getStatus();
  // This return must stay below the hooks, whose order React relies on.
  if (!providerConfigured) return null;
  return (
    <Switch
      label={t('privacy.crashSending.label', { provider })}
      hint={t('privacy.crashSending.hint')}
      disabled={!localEnabled && !isSent}
      checked={isSent}
      onChange={isWanted => setSent(crashReporterService.setExternalSendingEnabled(isWanted))}
    />
  );
}
