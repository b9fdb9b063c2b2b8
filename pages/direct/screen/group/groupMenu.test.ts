import { expect, test, vi } from 'vitest';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ConfirmationProps } from '#shell/notices/askToConfirm.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { groupConversations } from '../../groups/groupConversations.ts';
import { groupMenu } from './groupMenu.ts';

test('whoever has gone elsewhere while a group let them go stays there', async () => {
  const shell = createShell({ userId: 'ada', features: [], report: vi.fn() });
  const answer = Promise.withResolvers<ServiceResult>();
  const perform = vi.spyOn(shell.use(groupConversations), 'perform').mockReturnValue(answer.promise as never);
  await shell.navigation.open({ view: 'directMessages', groupId: 'walks' });
  const leaving = groupMenu(shell, { id: 'walks', name: 'Walks' }).at(-1)!.onSelect?.();
  (shell.dialogs.getSnapshot()[0]!.props as ConfirmationProps).onConfirm();
  await vi.waitFor(() => expect(perform).toHaveBeenCalled());
  await shell.navigation.open('friends');
  answer.resolve({ ok: true, data: undefined });
  await leaving;
  expect(shell.navigation.getSnapshot().view).toBe('friends');
});

test.each([true, false])('whoever began a call in a group (%s) can end it for everybody from its menu', owner => {
  const activeCall = { id: 'call', mode: 'voice', owner } as const;
  const groups = [{ id: 'walks', name: 'Walks', activeCall }];
  const provides = [standIn(groupConversations, { getSnapshot: () => ({ groups }), subscribe: () => () => {} })];
  const shell = createShell({ userId: 'ada', features: [{ name: 'groups', provides }], report: vi.fn() });
  const labels = groupMenu(shell, { id: 'walks', name: 'Walks' }).map(({ label }) => label);
  expect(labels.includes('End call')).toBe(owner);
});
