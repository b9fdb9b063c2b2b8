import type { LocalAudioTrack, Room } from 'livekit-client';
import { isMicrophoneUnusable, type VoiceDeviceState } from '../../../devices/voiceDeviceState.ts';
import type { MicrophoneTrackGuard } from '../../../microphone/microphoneTrackGuard.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';
import { comesFrom } from '../trackSource.ts';
import type { Microphone } from './microphone.ts';

interface Needs {
  readonly state: VoiceState;
  readonly microphone: Microphone;
  readonly guard: MicrophoneTrackGuard;
  readonly devices: {
    getSnapshot(): VoiceDeviceState;
    subscribePreferences(listener: (state: VoiceDeviceState) => void, options: { monitor: boolean }): () => void;
    refresh(): Promise<VoiceDeviceState>;
  };
  applyOutputDevice(room: Room): Promise<void>;
}

/** Keeps a running conversation on the devices that there are, whatever is plugged in, unplugged or forbidden meanwhile. */
export function createDeviceFollowing({ state, microphone, guard, devices, applyOutputDevice }: Needs): RoomPart {
  let stop: (() => void) | undefined;

  async function follow(room: Room, { permission, selectedInputId, notice }: VoiceDeviceState) {
    guard.notePermission(permission);
    guard.noteDeviceState(selectedInputId, /removed/.test(notice ?? ''));
    const isLost = isMicrophoneUnusable(devices.getSnapshot());
    await Promise.all([isLost ? microphone.lose() : microphone.reapply('device_switch'), applyOutputDevice(room)]);
  }

  /** The client has tried another device by then. What it couldn't open, the next change of devices may bring back. */
  async function lookAgain(room: Room) {
    const isCurrent = state.ticket(room);
    const found = await devices.refresh();
    if (isCurrent()) await follow(room, found);
  }

  return {
    follow(room) {
      room.on('reconnected', () => void follow(room, devices.getSnapshot()));
      room.on('localTrackPublished', publication => {
        if (!comesFrom(publication, 'microphone')) return;
        const track = publication.track as LocalAudioTrack;
        track.on('ended', () => void lookAgain(room));
      });
    },
    async enter(room) {
      stop = devices.subscribePreferences(now => void follow(room, now), { monitor: true });
      await applyOutputDevice(room);
      // Outside of rooms nobody has followed what was plugged in and unplugged. Whoever only listens needs no microphone.
      if (state.getSnapshot().canSpeak && !state.wishes.muted) void devices.refresh();
    },
    release() {
      stop?.();
      stop = undefined;
    },
  };
}
