import type { ScreenCaptureSource } from '#contract/exchanges/captureExchanges.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { screenCaptureService } from '../capture/screenCaptureService.ts';

export interface Screens {
  readonly requestId: string;
  readonly sources: readonly ScreenCaptureSource[];
}

/** What can be shared now. The host forgets it when the signal is aborted, also if that came first. */
export async function listScreens(signal: AbortSignal): Promise<ServiceResult<Screens>> {
  const listing = await screenCaptureService.listSources();
  if (!listing.ok) return failure(listing.error, 'Screens could not be listed.');
  const { requestId, sources } = listing;
  const forget = () => void screenCaptureService.cancelSelection(requestId);
  if (signal.aborted) forget();
  else signal.addEventListener('abort', forget, { once: true });
  return { ok: true, data: { requestId, sources } };
}
