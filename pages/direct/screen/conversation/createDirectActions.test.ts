import { expect, test, vi } from 'vitest';
import { sampleMessage } from '#chat/history/sampleMessage.ts';
import type { MessageEdit } from '#chat/list/messageActions.ts';
import { failure } from '#core/values/serviceResult.ts';
import { createShell } from '#shell/start/createShell.ts';
import { directMessageApi } from '../../messages/directMessageApi.ts';
import { directPlace } from '../../messages/directPlace.ts';
import { createDirectActions } from './createDirectActions.ts';

test('a changed text that can’t be stored is open again, with all that was written', async () => {
  const shell = createShell({ userId: 'linus', features: [], report: vi.fn() });
  const store = vi.spyOn(directMessageApi, 'editDirectMessage').mockResolvedValue(failure('NETWORK'));
  let open: MessageEdit | undefined;
  const actions = createDirectActions(shell, directPlace('quay'), {
    canWrite: true,
    edit(next) {
      open = typeof next === 'function' ? next(open) : next;
    },
    replyTo: vi.fn(),
    highlight: vi.fn(),
  });
  actions.onSaveEdit(sampleMessage(1, { authorId: 'linus' }), 'Far better');
  expect([open, store.mock.calls.length]).toEqual([undefined, 1]);
  await vi.waitFor(() => expect(open).toEqual({ messageId: 'm1', text: 'Far better' }));
});
