import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { createVoiceDeviceService } from '../../../devices/voiceDeviceService.ts';
import { createMicrophoneTrackGuard } from '../../../microphone/microphoneTrackGuard.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { createVoiceState } from '../state.ts';
import { createTestRoom } from '../testRoom.ts';
import { createDeviceFollowing } from './deviceFollowing.ts';

const microphone = (deviceId: string) => ({ kind: 'audioinput', deviceId, label: deviceId, groupId: deviceId });

test('a headset that was missing when somebody came in is used once it is plugged in', async () => {
  const machine = Object.assign(new EventTarget(), {
    devices: [microphone('built-in'), microphone('headset')],
    enumerateDevices: async () => machine.devices,
  });
  const devices = createVoiceDeviceService({
    media: machine as never,
    permissions: undefined,
    storage: createDeviceStorage(),
    canRouteSound: () => true,
    followLevel: () => () => {},
    playTestTone: async () => {},
  });
  await devices.refresh();
  await devices.selectInput('headset');
  machine.devices = [microphone('built-in')];

  const wanted = vi.fn();
  const reapply = async () => wanted(devices.getAudioCaptureConstraints().deviceId);
  const state = createVoiceState(createStore({ ...idleVoice, canSpeak: true }));
  state.wishes.muted = false;
  const { room } = createTestRoom();
  await createDeviceFollowing({
    state,
    microphone: { reapply, lose: async () => {} } as never,
    guard: createMicrophoneTrackGuard(),
    devices,
    applyOutputDevice: async () => {},
  }).enter?.(room);
  await vi.waitFor(() => expect(wanted).toHaveBeenLastCalledWith(undefined));
  machine.devices = [microphone('built-in'), microphone('headset')];
  machine.dispatchEvent(new Event('devicechange'));
  await vi.waitFor(() => expect(wanted).toHaveBeenLastCalledWith({ ideal: 'headset' }));
});
