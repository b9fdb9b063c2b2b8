import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { idleMeeting } from '../../model/meetingSessionSnapshot.ts';
import { followCameras } from './followCameras.ts';

test('whoever plugs their camera in again is seen by it, and by no camera that only came along', () => {
  const machine = createStore({ ...cameraCheck.getSnapshot() });
  const plug = (selectedCameraId: string, ...ids: string[]) =>
    machine.update(now => ({ ...now, selectedCameraId, cameras: ids.map(deviceId => ({ deviceId })) as never }));
  plug('desk', 'laptop', 'desk');
  vi.spyOn(cameraCheck, 'getSnapshot').mockImplementation(machine.getSnapshot);
  vi.spyOn(cameraCheck, 'follow').mockImplementation(machine.subscribe);
  const setCameraEnabled = vi.fn();
  const snapshot = createStore(idleMeeting);
  followCameras({ snapshot, voice: { service: { setCameraEnabled } as never } });
  snapshot.update(now => ({ ...now, insideSince: 1, cameraEnabled: true }));
  plug('laptop', 'laptop');
  plug('laptop', 'laptop', 'stranger');
  expect(setCameraEnabled).not.toHaveBeenCalled();
  plug('desk', 'laptop', 'stranger', 'desk');
  expect(setCameraEnabled.mock.calls).toEqual([[true, 'desk']]);
  snapshot.set(idleMeeting);
  plug('laptop', 'laptop');
  plug('desk', 'laptop', 'desk');
  expect(setCameraEnabled).toHaveBeenCalledOnce();
});
