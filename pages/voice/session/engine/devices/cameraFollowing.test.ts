import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { cameraCheck } from '../../../devices/cameraCheck.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { createTestRoom } from '../testRoom.ts';
import { createCameraFollowing } from './cameraFollowing.ts';

test.each([
  [
    'their camera once it is plugged in again',
    ['desk', 'laptop'],
    [['laptop'], ['laptop', 'stranger'], ['laptop', 'desk']],
    ['desk'],
  ],
  ['their only camera once it is back', ['desk'], [[], ['desk']], ['desk']],
  [
    'another camera where theirs was the only one, until that is back',
    ['desk'],
    [[], ['laptop'], ['laptop', 'desk']],
    ['laptop', 'desk'],
  ],
  [
    'their camera once it is plugged in again, also in a room that was connected anew',
    ['desk', 'laptop'],
    [['laptop'], 'connects anew', ['laptop', 'desk']],
    ['desk'],
  ],
  [
    'no camera that only came along',
    ['desk'],
    [
      ['desk', 'stranger'],
      ['stranger', 'desk'],
    ],
    [],
  ],
])('people are seen by %s', (_, first, changes, opened) => {
  const machine = createStore({ ...cameraCheck.getSnapshot(), cameraPermission: 'granted' as const });
  const plug = (ids: readonly string[]) => {
    if (shown && !ids.includes(shown)) shown = ids[0];
    machine.update(now => ({
      ...now,
      selectedCameraId: ids.includes('desk') ? 'desk' : (ids[0] ?? 'default'),
      cameras: ids.map(deviceId => ({ deviceId })) as never,
    }));
  };
  /** The client itself only changes over to another one when this goes. */
  let shown = first[0];
  const recoverMediaDevices = vi.fn(async (id: string) => {
    shown = id;
    return true;
  });
  const following = createCameraFollowing({
    state: createStore({ ...idleVoice, cameraEnabled: true }),
    camera: { isMissing: () => !shown, recoverMediaDevices },
    cameras: { getSnapshot: machine.getSnapshot, follow: machine.subscribe },
  });
  const { room } = createTestRoom();
  plug(first);
  following.follow?.(room);
  for (const change of changes) {
    if (typeof change !== 'string') plug(change);
    else {
      following.release?.(room);
      following.follow?.(room);
    }
  }
  expect(recoverMediaDevices.mock.calls).toEqual(opened.map(id => [id, 'granted']));
  following.release?.(room);
  plug([]);
  plug(['desk']);
  expect(recoverMediaDevices).toHaveBeenCalledTimes(opened.length);
});
