import { afterEach, expect, test, vi } from 'vitest';
import {
  getVoiceAudioContext,
  keepVoiceAudioAwake,
  routeVoiceAudio,
  unlockVoiceAudioContext,
} from './voiceAudioContext.ts';

class SoundDevice {
  static plugged = ['', 'headset'];
  state: AudioContextState = 'suspended';
  sinkId = '';
  async setSinkId(id: string) {
    if (id !== this.sinkId && !SoundDevice.plugged.includes(id)) throw new DOMException('Gone', 'NotFoundError');
    this.sinkId = id;
  }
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

test('a call is heard through the headset that was chosen, and through the speaker once that has gone', async () => {
  vi.stubGlobal('AudioContext', SoundDevice);
  unlockVoiceAudioContext();
  const audio = getVoiceAudioContext();
  await routeVoiceAudio('headset');
  expect(audio).toMatchObject({ sinkId: 'headset' });
  SoundDevice.plugged = [''];
  await routeVoiceAudio('headset');
  expect(audio).toMatchObject({ sinkId: '' });
});
