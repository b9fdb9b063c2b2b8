/*
 * Pins down how a stored sound choice, a bandwidth measurement and the channels of a microphone
 * become the options for publishing. The choice is read through a store, the rest goes straight
 * into the functions, so the expected bitrates can be worked out by hand.
 */
import { expect, test, vi } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import {
  createAudioPublishOptions,
  createAudioQualityProfileStore,
  describeAudioQuality,
  forMusic,
  reserveForMicrophone,
} from './audioQualityProfile.ts';

const speech = { profile: 'speech', musicBitrate: 192_000, directInputConfirmed: false } as const;
const music = { ...speech, profile: 'music' } as const;

test('what was stored is read as far as it makes sense', () => {
  const storage = createDeviceStorage();
  // The capital M makes the profile unknown, and 160_000 is no bitrate on offer, so both fall
  // back: to speech and to 192_000.
  storage.writeJson('zuvan.voice.audio-quality-profile.v1', { profile: 'Music', musicBitrate: 160_000 });
  expect(createAudioQualityProfileStore(storage).getSnapshot()).toEqual(speech);
  // One store writes and a new one reads, so the choice must have gone through the storage and not
  // just through memory.
  createAudioQualityProfileStore(storage).change({ profile: 'music', musicBitrate: 128_000 });
  expect(createAudioQualityProfileStore(storage).getSnapshot()).toEqual({ ...music, musicBitrate: 128_000 });
});

// An age of 15_000 still counts and 16_000 doesn't. A measurement from the future, at -1_000, is
// ignored like an old one.
test.each([
  [40_000, 0, 32_000],
  [50_000, 15_000, 48_000],
  [64_000, 0, 64_000],
  [40_000, 16_000, 64_000],
  [40_000, -1_000, 64_000],
])('%i bits left for speech, measured %i ms ago, give it %i', (availableAudioBitrate, age, expected) => {
  // The clock stands still, so the age in each row is exact.
  const now = vi.spyOn(Date, 'now').mockReturnValue(100_000);
  const budget = { reason: 'measured-constrained', availableAudioBitrate, measuredAtMs: 100_000 - age };
  const options = createAudioPublishOptions(speech, {}, budget);
  expect(options.audioPreset.maxBitrate).toBe(expected);
  // The budget names a constraint in each row, but the description goes by the bitrate that came
  // out.
  expect(describeAudioQuality(speech, {}, options).budgetReason).toBe(
    expected < 64_000 ? 'measured-constrained' : 'normal',
  );
  now.mockRestore();
});

test.each([
  [{ channelCount: 2 }, 'music-stereo'],
  [{ channelCount: 1 }, 'music-mono'],
  [{ channelCount: 2, maxChannelCount: 1 }, 'music-mono'],
  [undefined, null],
] as const)('music from %o is sent as %s', (captured, appliedProfile) => {
  const quality = describeAudioQuality(music, captured);
  expect(quality).toMatchObject({ appliedProfile, publishBitrate: 192_000 });
  // With no microphone open there is no fallback to explain either.
  expect(quality.fallbackReason !== null).toBe(appliedProfile === 'music-mono');
});

test('music loses its echo protection only where nothing can echo', () => {
  expect(forMusic({ echoCancellation: true }, speech).echoCancellation).toBe(true);
  expect(forMusic({ echoCancellation: true }, { directInputConfirmed: true }).echoCancellation).toBe(false);
});

test('a shared screen leaves room for the voice', () => {
  // Speech needs 64_000 times 2.5, which is 160_000. Music is sent without `red` and needs just
  // its 192_000.
  expect([speech, music].map(profile => reserveForMicrophone(createAudioPublishOptions(profile)))).toEqual([
    160_000, 192_000,
  ]);
});
