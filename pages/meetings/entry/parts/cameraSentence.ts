import type { CameraErrorCode } from '#voice/devices/cameraState.ts';

/** Why there is no picture, as a key of the texts that also stand in the first setup. */
export const cameraSentence = (code: Exclude<CameraErrorCode, 'CAMERA_MISSING'>) =>
  (
    ({
      CAMERA_DENIED: 'camera.error.denied',
      CAMERA_BUSY: 'camera.error.inUse',
      CAMERA_UNSUPPORTED: 'camera.error.unsupported',
      DEVICE_UNAVAILABLE: 'camera.error.unknown',
    }) as const
  )[code];
