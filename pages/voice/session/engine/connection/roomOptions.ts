import type { RoomOptions } from 'livekit-client';
import { createAudioPublishOptions } from '../../../audio/audioQualityProfile.ts';
import { isDirectCallRoom } from '../../../credentials/roomNames.ts';
import { cameraPublishOptions } from '../devices/cameraPresets.ts';

/** `audio` plays the voices of a direct call, as a click has unlocked it already. */
export const createRoomOptions = (
  roomName: string,
  outputId: string,
  audio: AudioContext | undefined,
): RoomOptions => ({
  // From the first word on, also while the person's microphone is still opening.
  ...(outputId !== 'default' && { audioOutput: { deviceId: outputId } }),
  // Pictures are shown without the client knowing where, so it can't judge their size.
  adaptiveStream: false,
  dynacast: true,
  publishDefaults: {
    ...cameraPublishOptions('balanced'),
    ...createAudioPublishOptions({ profile: 'speech', musicBitrate: 192_000 }),
    stopMicTrackOnMute: false,
  },
  ...(audio && isDirectCallRoom(roomName) && { webAudioMix: { audioContext: audio } }),
});
