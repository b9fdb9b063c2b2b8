import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { CameraCheck } from '../../../devices/cameraCheck.ts';
import { voiceText } from '../../voiceText.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';
import type { Camera } from './camera.ts';

interface Needs {
  readonly state: Pick<VoiceState, 'getSnapshot'>;
  readonly camera: Pick<Camera, 'isMissing' | 'recoverMediaDevices'>;
  readonly cameras: Pick<CameraCheck, 'getSnapshot' | 'follow'>;
}

/**
 * Where the camera in use is unplugged, the client takes another, and people are told. They are seen by their own again
 * once it is back, and by any where there was none.
 */
export function createCameraFollowing({ state, camera, cameras: check }: Needs): RoomPart {
  let stop: (() => void) | undefined;
  /** Also when the room was connected anew since. */
  let lostId: string | undefined;
  return {
    follow() {
      stop?.();
      let before = check.getSnapshot();
      stop = check.follow(now => {
        const { cameras, selectedCameraId: usedId } = before;
        before = now;
        const { selectedCameraId: chosenId, cameraPermission } = now;
        const has = (all: typeof cameras, id: string) => all.some(({ deviceId }) => deviceId === id);
        if (has(cameras, usedId) && !has(now.cameras, usedId)) {
          lostId ??= usedId;
          if (now.cameras.length && state.getSnapshot().cameraEnabled) pushToast(voiceText('device.cameraRemoved'));
        } else if (
          !has(cameras, chosenId) &&
          has(now.cameras, chosenId) &&
          (chosenId === lostId || camera.isMissing())
        ) {
          if (chosenId === lostId) lostId = undefined;
          void camera.recoverMediaDevices(chosenId, cameraPermission);
        }
      });
    },
    release() {
      stop?.();
      stop = undefined;
    },
  };
}
