import { expect, test } from 'vitest';
import { createScreenProfile, fallsShort, type ScreenCaptureOptions, type ScreenTarget } from './screenProfiles.ts';

const size = (width: number, height: number) => ({ width, height });
const film = { frameRate: 60, content: 'motion' } as const;

test.each<[ScreenTarget | '480p', ReturnType<typeof size> | undefined, Partial<ScreenCaptureOptions>, number[]]>([
  ['1080p', size(3840, 2160), {}, [1920, 1080, 30, 3_000_000]],
  ['1080p', size(2560, 1600), {}, [1728, 1080, 30, 3_000_000]],
  ['720p', size(1080, 1920), {}, [720, 1280, 30, 1_500_000]],
  ['4k', size(801, 601), {}, [800, 600, 30, 1_500_000]],
  ['auto', size(1920, 1080), {}, [1920, 1080, 30, 3_000_000]],
  ['auto', undefined, {}, [3840, 2160, 30, 9_000_000]],
  ['1080p', undefined, film, [1920, 1080, 60, 5_000_000]],
  ['4k', undefined, film, [3840, 2160, 30, 9_000_000]],
  ['1080p', undefined, { ...film, content: 'text' }, [1920, 1080, 30, 3_000_000]],
  ['4k', size(1920, 1080), { serverEconomy: true }, [1280, 720, 15, 800_000]],
  ['480p', undefined, { availableUplinkBps: 600_000, microphoneReserveBps: 160_000 }, [854, 480, 30, 440_000]],
])('%s of a source of %o with %o is sent as %o', (target, source, options, expected) => {
  const profile = createScreenProfile(target, { frameRate: 30, content: 'text', ...options }, source);
  expect([profile.width, profile.height, profile.frameRate, profile.estimatedUplinkBitrate]).toEqual(expected);
});

test('a source falls short where neither of its sides reaches what was chosen', () => {
  expect(fallsShort(size(1920, 1080), '4k')).toBe(true);
  expect(fallsShort(size(2160, 3840), '4k')).toBe(false);
  expect(fallsShort(size(800, 600), 'auto')).toBe(false);
});
