import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';

/** For each place where a team reads how its ads stand, or what has come of them. */
export function countCampaignVisit(): void {
  analyticsService.trackEvent('business_campaign_readiness_view');
  runtimeTelemetry.markFirst('first_usable_business');
}
