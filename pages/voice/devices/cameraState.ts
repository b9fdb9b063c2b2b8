import type { ServiceError } from '#core/values/serviceResult.ts';

export interface CameraDevice {
  readonly deviceId: string;
  readonly label: string;
  /** Cameras are nameless until one has been allowed. */
  readonly labelIsFallback: boolean;
  readonly isDefault: boolean;
}

export type CameraErrorCode =
  'CAMERA_DENIED' | 'CAMERA_MISSING' | 'CAMERA_BUSY' | 'CAMERA_UNSUPPORTED' | 'DEVICE_UNAVAILABLE';

export interface CameraState {
  /** "prompt" until somebody has been asked, on this visit or an earlier one. */
  readonly cameraPermission: PermissionState | 'unsupported';
  readonly cameras: readonly CameraDevice[];
  /** "default" while there is nothing to choose from. */
  readonly selectedCameraId: string;
  readonly cameraPreviewActive: boolean;
  readonly cameraPreviewStream: MediaStream | null;
  /** A preview is being opened, perhaps behind a question to the person. */
  readonly busy: boolean;
  readonly error: ServiceError<CameraErrorCode> | null;
  /** What has happened without anybody's doing. */
  readonly notice: 'removed' | 'disconnected' | 'revoked' | 'restored' | null;
}

export function listCameras(all: readonly MediaDeviceInfo[]): readonly CameraDevice[] {
  return all
    .filter(({ kind }) => kind === 'videoinput')
    .map(({ deviceId, label }, index) => ({
      deviceId: deviceId || 'default',
      label: label || `Camera ${index + 1}`,
      labelIsFallback: !label,
      isDefault: deviceId === 'default' || index === 0,
    }));
}

const codes: Readonly<Record<string, CameraErrorCode>> = {
  NotAllowedError: 'CAMERA_DENIED',
  SecurityError: 'CAMERA_DENIED',
  NotFoundError: 'CAMERA_MISSING',
  OverconstrainedError: 'CAMERA_MISSING',
  NotReadableError: 'CAMERA_BUSY',
  AbortError: 'CAMERA_BUSY',
};

/** Why no camera could be opened, by the names that browsers give their refusals. */
export const explainCameraFailure = (error: unknown): ServiceError<CameraErrorCode> => ({
  code: (error instanceof Error && codes[error.name]) || 'DEVICE_UNAVAILABLE',
  message: String(error),
});
