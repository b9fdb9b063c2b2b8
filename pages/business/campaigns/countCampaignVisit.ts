import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';

const first = 'first_usable_business';

/** For each place where a team reads how its ads stand, or what has come of them. */
export function countCampaignVisit(): void {
  analyticsService.trackEvent('business_campaign_readiness_view');
  if (!performance.getEntriesByName(first).length) runtimeTelemetry.markStartup(first);
}
