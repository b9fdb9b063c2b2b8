import { afterEach, expect, test, vi } from 'vitest';
import { getVoiceAudioContext, keepVoiceAudioAwake, unlockVoiceAudioContext } from './voiceAudioContext.ts';

class SoundDevice {
  state: AudioContextState = 'suspended';
  async resume() {
    this.state = 'running';
  }
  async suspend() {
    this.state = 'suspended';
  }
  createBuffer() {}
  createBufferSource = () => ({ connect() {}, start() {} });
}

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('the sound device sleeps soon after a sound, but never while somebody is in a room', () => {
  vi.useFakeTimers();
  vi.stubGlobal('AudioContext', SoundDevice);
  const states: (string | undefined)[] = [];
  const wait = () => {
    vi.advanceTimersByTime(60_000);
    states.push(getVoiceAudioContext()?.state);
  };
  unlockVoiceAudioContext();
  states.push(getVoiceAudioContext()?.state);
  wait();
  keepVoiceAudioAwake(true);
  wait();
  unlockVoiceAudioContext();
  wait();
  keepVoiceAudioAwake(false);
  wait();
  expect(states).toEqual(['running', 'suspended', 'running', 'running', 'suspended']);
});
