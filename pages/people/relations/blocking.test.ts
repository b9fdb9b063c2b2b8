import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { ConfirmationProps } from '#shell/notices/askToConfirm.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { toStranger } from '../records/toStranger.ts';
import { blockUser } from './blocking.ts';
import { followedUsers } from './followedUsers.ts';
import { friendService } from './friendService.ts';
import { userBlockingService } from './userBlockingService.ts';

const done: ServiceResult = { ok: true, data: undefined };
const unheard: ServiceResult = { ok: false, error: { code: 'NETWORK', isOpen: true } };

test.each([
  ['whoever is blocked is no longer followed', done, ['ben'], [['ben', false]], 'Ben is blocked.'],
  ['nobody is unfollowed whom nobody followed', done, ['cem'], [], 'Ben is blocked.'],
  ['a refused block leaves the follow', failure('BLOCK_FAILED'), ['ben'], [], /^Ben couldn’t be blocked/],
  ['nobody is told that a block failed which may hold', unheard, ['ben'], [], /^The connection broke off/],
])('%s', async (_, answer, followed, unfollowed, said) => {
  const pushToast = vi.spyOn(toasts, 'pushToast').mockReset();
  const setFollowed = vi.fn(async () => done);
  const friends = createStore({ friends: [], requests: [], suggestions: [] });
  const provides = [
    standIn(followedUsers, { ...createStore<readonly string[]>(followed), setFollowed }),
    standIn(friendService, { ...friends, refresh: async () => done }),
    standIn(userBlockingService, {
      blockedUserIds: createStore<readonly string[]>([]),
      setBlockedUser: async () => answer,
    }),
  ];
  const shell = createShell({ userId: 'ada', features: [{ name: 'people', provides }], report: vi.fn() });
  const blocking = blockUser(shell, toStranger('ben', { displayName: 'Ben', username: 'ben' }));
  (shell.dialogs.getSnapshot()[0]!.props as ConfirmationProps).onConfirm();
  await blocking;
  expect(setFollowed.mock.calls).toEqual(unfollowed);
  expect(pushToast.mock.calls.map(([text]) => text)).toEqual([expect.stringMatching(said)]);
});
