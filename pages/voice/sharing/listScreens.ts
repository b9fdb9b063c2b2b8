import type { ScreenCaptureSource } from '#contract/exchanges/captureExchanges.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ScreenCaptureFailure } from '../capture/captureFailures.ts';
import { screenCaptureService } from '../capture/screenCaptureService.ts';

export interface Screens {
  readonly requestId: string;
  readonly sources: readonly ScreenCaptureSource[];
  /** Why there are none. */
  readonly obstacle?: ScreenCaptureFailure;
}

/** What can be shared now. The host forgets it when the signal is aborted, also if that came first. */
export async function listScreens(signal: AbortSignal): Promise<ServiceResult<Screens>> {
  const listing = await screenCaptureService.listSources();
  if (!listing.ok) return { ok: true, data: { requestId: '', sources: [], obstacle: listing } };
  const { requestId, sources } = listing;
  const forget = () => void screenCaptureService.cancelSelection(requestId);
  if (signal.aborted) forget();
  else signal.addEventListener('abort', forget, { once: true });
  return { ok: true, data: { requestId, sources } };
}
