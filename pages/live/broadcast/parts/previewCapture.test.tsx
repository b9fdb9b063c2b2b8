import type { SupabaseClient } from '@supabase/supabase-js';
import { afterEach, expect, test, vi } from 'vitest';
import { startPreviewCapture } from './previewCapture.ts';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('what somebody no longer shows goes from the picture of their stream at once', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('MediaStream', class {});
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
  vi.spyOn(HTMLVideoElement.prototype, 'videoWidth', 'get').mockReturnValue(1920);
  vi.spyOn(HTMLVideoElement.prototype, 'videoHeight', 'get').mockReturnValue(1080);
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null);
  const show = (label: string) => ({ label, readyState: 'live', enabled: true, muted: false }) as MediaStreamTrack;
  let track: MediaStreamTrack | null = show('mail');
  const draw = () => `data:image/jpeg;base64,${track?.label ?? 'nothing'}`;
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockImplementation(draw);
  const seen: string[] = [];
  const rpc = (_: string, { jpeg_base64 }: { jpeg_base64: string }) => ({
    abortSignal: async () => void seen.push(jpeg_base64),
  });
  const stop = startPreviewCapture({ getClient: () => ({ rpc }) as unknown as SupabaseClient }, 'stream', () => track);
  await vi.advanceTimersByTimeAsync(2_000);
  track = show('game');
  await vi.advanceTimersByTimeAsync(2_000);
  track = null;
  await vi.advanceTimersByTimeAsync(2_000);
  track = show('film');
  await vi.advanceTimersByTimeAsync(2_000);
  stop();
  expect(seen).toEqual(['mail', 'game', 'nothing', 'film']);
});
