import { afterEach, expect, test, vi } from 'vitest';
import { stubLocalStorage } from '../storage/sampleStorage.ts';
import { createAnalyticsService } from './analyticsService.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('sends counts only after both permissions, and none from before', async () => {
  vi.useFakeTimers();
  stubLocalStorage();
  const sent = vi.fn<(request: RequestInit) => Response>(() => new Response(null, { status: 503 }));
  const passOn = fetch;
  // Clients that earlier files have opened still ask their own backends.
  vi.stubGlobal('fetch', async (address: string, request: RequestInit) =>
    String(address).endsWith('/analytics-ingest') ? sent(request) : passOn(address, request),
  );
  const analytics = createAnalyticsService();
  analytics.trackEvent('upload_success');
  analytics.setEnabled(true);
  analytics.trackEvent('upload_success');
  expect(analytics.setExternalProviderEnabled(true)).toBe(true);
  analytics.trackEvent('message_sent', { count: 2, mode: 'supabase' });
  analytics.trackEvent('message_sent', { count: 1, mode: 'supabase' });
  await vi.advanceTimersByTimeAsync(60_000);
  sent.mockImplementation(() => new Response());
  analytics.trackEvent('message_sent', { count: 1, mode: 'supabase' });
  await vi.advanceTimersByTimeAsync(60_000);
  expect(sent.mock.calls.map(([{ body }]) => body)).toEqual([
    '{"events":[{"name":"message_sent","mode":"supabase","count":3}]}',
    '{"events":[{"name":"message_sent","mode":"supabase","count":4}]}',
  ]);
  analytics.trackEvent('message_sent');
  analytics.setExternalProviderEnabled(false);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(sent).toHaveBeenCalledTimes(2);
});
