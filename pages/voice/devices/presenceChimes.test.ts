import { expect, test, vi } from 'vitest';
import { createPresenceChimePlayer } from './presenceChimes.ts';

/** Notes when its tones begin. */
function createAudio(state: AudioContextState) {
  const starts: number[] = [];
  const gain = { gain: { setValueAtTime: vi.fn(), linearRampToValueAtTime: vi.fn() }, connect: vi.fn() };
  const createOscillator = () => ({
    frequency: { value: 0 },
    connect: () => gain,
    start: (at: number) => starts.push(at),
    stop: vi.fn(),
  });
  const audio = { state, currentTime: 10, destination: {}, createOscillator, createGain: () => gain };
  return { audio: audio as unknown as BaseAudioContext, starts };
}

test.each([
  ['running', true, 2],
  ['running', false, 0],
  ['suspended', true, 0],
] as const)(
  'with a sound device that is %s, and chimes wanted: %s, somebody who comes sounds in %i tones',
  (state, isWanted, count) => {
    const { audio, starts } = createAudio(state);
    const player = createPresenceChimePlayer({ isWanted: () => isWanted, getAudio: () => audio, unlock: () => {} });
    player.playJoin();
    expect(starts).toHaveLength(count);
    if (count) expect(starts[1]! - starts[0]!).toBeCloseTo(0.12);
  },
);
