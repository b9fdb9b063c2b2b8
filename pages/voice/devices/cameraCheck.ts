import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { createTickets } from '#core/state/tickets.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type CameraState, explainCameraFailure, listCameras } from './cameraState.ts';
import { createDeviceWatch } from './deviceWatch.ts';
import type { DeviceRuntime } from './voiceDeviceService.ts';

/** Lets people choose their camera and see themselves before anybody else does. */
export interface CameraCheck extends ReadableStore<CameraState> {
  /** Follows cameras that come and go, and asks nobody for anything. */
  activate(): void;
  /** Ends the preview too. */
  deactivate(): void;
  /** Tells of cameras that come and go until the answer is called, also while nobody looks at them. */
  follow(listener: (state: CameraState) => void): () => void;
  refreshDevices(): Promise<void>;
  /** Answers whether there is such a camera. A running preview changes over to it. */
  selectCamera(deviceId: string): Promise<boolean>;
  /** May ask the person. Answers whether there is a picture; `error` says why there is none. */
  startCameraPreview(): Promise<boolean>;
  stopCameraPreview(): void;
}

/** Meetings keep the rest of what is chosen before them in the same record. */
const storageKey = 'zuvan.meeting-prejoin.v1';

const dark = { cameraPreviewActive: false, cameraPreviewStream: null, busy: false } as const;
const isWindowHidden = () => globalThis.document?.hidden === true;
const size = { width: { ideal: 1280, max: 1280 }, height: { ideal: 720, max: 720 }, frameRate: { ideal: 24, max: 30 } };

export function createCameraCheck(runtime: Pick<DeviceRuntime, 'media' | 'permissions' | 'storage'>): CameraCheck {
  const { media, permissions, storage } = runtime;
  const isSupported = Boolean(media?.getUserMedia);
  const readStored = () => {
    const stored = storage.readJson(storageKey);
    return isRecord(stored) ? stored : {};
  };
  const { selectedCameraId } = readStored();
  /** Outlives its camera: one that is plugged in again is used again. */
  let preferredId = typeof selectedCameraId === 'string' ? selectedCameraId : 'default';
  const state = createStore<CameraState>({
    cameraPermission: isSupported ? 'prompt' : 'unsupported',
    cameras: [],
    selectedCameraId: preferredId,
    ...dark,
    error: isSupported ? null : { code: 'CAMERA_UNSUPPORTED' },
    notice: null,
  });
  const patch = (change: Partial<CameraState>) => state.update(current => ({ ...current, ...change }));
  const previews = createTickets();
  const enqueue = createTaskQueues();
  /** While nobody sees the window, the camera is off, and so is its light. The preview comes back with the window. */
  let isResting = false;

  function stopCameraPreview(): void {
    isResting = false;
    previews.clear();
    for (const track of state.getSnapshot().cameraPreviewStream?.getTracks() ?? []) track.stop();
    patch(dark);
  }

  function settleCameras(cameras: CameraState['cameras']): void {
    const { cameras: before, selectedCameraId: selected, error } = state.getSnapshot();
    const has = (all: CameraState['cameras'], id: string) => all.some(({ deviceId }) => deviceId === id);
    // Nameless cameras have no ids either: the chosen one may well be among them.
    const isKnown = cameras.every(({ labelIsFallback }) => !labelIsFallback);
    const standIn = cameras.find(({ isDefault }) => isDefault)?.deviceId ?? 'default';
    patch({ cameras, selectedCameraId: !isKnown || has(cameras, preferredId) ? preferredId : standIn });
    const hasLeft = isKnown && has(before, selected) && !has(cameras, selected);
    if (hasLeft) {
      stopCameraPreview();
      patch({ notice: cameras.length ? 'removed' : 'disconnected', error: { code: 'CAMERA_MISSING' } });
    } else if (!cameras.length) patch({ error: { code: 'CAMERA_MISSING' } });
    else if (!before.length && error?.code === 'CAMERA_MISSING') patch({ error: null });
  }

  function settlePermission(permission: PermissionState): void {
    const { cameraPermission: before, error } = state.getSnapshot();
    if (permission === before) return;
    patch({ cameraPermission: permission });
    if (permission === 'denied' && before === 'granted') {
      stopCameraPreview();
      patch({ notice: 'revoked', error: { code: 'CAMERA_DENIED' } });
    }
    if (permission === 'granted' && error?.code === 'CAMERA_DENIED') patch({ notice: 'restored', error: null });
  }

  async function read(): Promise<void> {
    const permission = await permissions?.query({ name: 'camera' as PermissionName }).catch(() => undefined);
    if (permission) settlePermission(permission.state);
    settleCameras(listCameras(await media!.enumerateDevices()));
  }

  async function refreshDevices(): Promise<void> {
    if (!isSupported) return;
    await enqueue('cameras', read).catch(error => patch({ error: explainCameraFailure(error) }));
  }

  async function startCameraPreview(): Promise<boolean> {
    if (!isSupported) return false;
    stopCameraPreview();
    isResting = isWindowHidden();
    if (isResting) return false;
    const isCurrent = previews.take('preview');
    patch({ busy: true, error: null, notice: null });
    const { selectedCameraId: chosen } = state.getSnapshot();
    const video = { ...size, ...(chosen !== 'default' && { deviceId: { ideal: chosen } }) };
    try {
      const stream = await media!.getUserMedia({ video });
      const [track] = stream.getVideoTracks();
      if (!isCurrent()) {
        track?.stop();
        return false;
      }
      track?.addEventListener('ended', () => {
        if (!isCurrent()) return;
        stopCameraPreview();
        patch({ notice: 'disconnected', error: { code: 'CAMERA_MISSING' } });
        void refreshDevices();
      });
      patch({ busy: false, cameraPermission: 'granted', cameraPreviewActive: true, cameraPreviewStream: stream });
      await refreshDevices();
      return isCurrent();
    } catch (failure) {
      if (!isCurrent()) return false;
      const error = explainCameraFailure(failure);
      patch({ ...dark, error, ...(error.code === 'CAMERA_DENIED' && { cameraPermission: 'denied' }) });
      return false;
    }
  }

  /** What has happened before somebody looks here. Whether a camera is there now is read anew. */
  function forgetNews(): void {
    const { error } = state.getSnapshot();
    patch({ notice: null, error: error?.code === 'CAMERA_MISSING' ? null : error });
  }

  /** Answers the function that ends it. */
  function followWindow(): () => void {
    const follow = () => {
      const { busy, cameraPreviewActive } = state.getSnapshot();
      if (isWindowHidden() ? busy || cameraPreviewActive : isResting) void startCameraPreview();
    };
    globalThis.document?.addEventListener('visibilitychange', follow);
    return () => globalThis.document?.removeEventListener('visibilitychange', follow);
  }

  const watched = createDeviceWatch(runtime, 'camera', () => void refreshDevices());
  let stopWatching: (() => void) | undefined;

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    activate() {
      if (!stopWatching) forgetNews();
      stopWatching ??= watched(followWindow());
      void refreshDevices();
    },
    deactivate() {
      stopWatching?.();
      stopWatching = undefined;
      stopCameraPreview();
    },
    follow(listener) {
      void refreshDevices();
      return watched(state.subscribe(listener));
    },
    refreshDevices,
    async selectCamera(deviceId) {
      const { cameras, cameraPreviewActive } = state.getSnapshot();
      if (!cameras.some(camera => camera.deviceId === deviceId)) return false;
      preferredId = deviceId;
      storage.writeJson(storageKey, { ...readStored(), selectedCameraId: deviceId });
      patch({ selectedCameraId: deviceId, error: null, notice: null });
      return cameraPreviewActive ? startCameraPreview() : true;
    },
    startCameraPreview,
    stopCameraPreview,
  };
}

export const cameraCheck = createCameraCheck({
  media: globalThis.navigator?.mediaDevices,
  permissions: globalThis.navigator?.permissions,
  storage: localPageStorage,
});
