/*
 * Shows the switch for sending usage counts, keeping in state what the service answers, not what
 * was asked for.
 */
import { useState } from 'react';
import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { Switch } from '#ui/choices/Switch.tsx';

/** Lets usage counts leave this device. Nothing where nobody would take them. */
export function ExternalAnalyticsToggle({ localEnabled }: { localEnabled: boolean }) {
  const { t } = useSettingsTranslation();
  const [isSent, setSent] = useState(analyticsService.isExternalProviderEnabled);
  // The hooks stand above this return because React needs them called in the same order on every
  // render.
  if (analyticsService.getExternalProvider() === 'none') return null;
  return (
    <Switch
      label={t('privacy.analyticsSending.label')}
      hint={t('privacy.analyticsSending.hint')}
      disabled={!localEnabled && !isSent}
      checked={isSent}
      onChange={isWanted => setSent(analyticsService.setExternalProviderEnabled(isWanted))}
    />
  );
}
