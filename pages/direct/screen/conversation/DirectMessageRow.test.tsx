import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { sampleMessage } from '#chat/history/sampleMessage.ts';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { toWorkspaceAttachment } from '../../messages/toWorkspaceAttachment.ts';
import { mapDirectAttachmentRow } from '../../records/directAttachment.ts';
import type { DirectActions } from './createDirectActions.ts';
import { DirectMessageRow } from './DirectMessageRow.tsx';
import { createDirectRows } from './directRow.ts';

function show(message: WorkspaceMessage, isDeclined = false, isRequested = false) {
  const unknown = { firstUnreadId: undefined, seenUntil: undefined, edit: undefined };
  const view = { ...unknown, userId: 'ada', isGroup: false, blocked: [] };
  const [row] = createDirectRows()([message], [message], view);
  renderInShell(
    <DirectMessageRow
      row={row!}
      authors={{ nameOf: () => 'Ben', areNamed: false }}
      isLocked={false}
      isRequested={isRequested}
      isDeclined={isDeclined}
      isDayBegun
      actions={{} as DirectActions}
    />,
    [],
    'ada',
  );
}

test('a file that is neither seen nor heard has its name, to save it', () => {
  const mime = { mime_type: 'application/pdf', file_name: 'plan.pdf' };
  const none = { url: null, size_bytes: null, file_size: null, width: null, height: null, created_at: '' };
  const plan = mapDirectAttachmentRow({
    ...none,
    ...mime,
    id: 'f',
    message_id: 'm',
    storage_path: 'talk/f/ada/plan.pdf',
  });
  show(sampleMessage(1, { body: 'Shared 1 media attachment.', attachments: [toWorkspaceAttachment(plan)] }));
  screen.getByRole('button', { name: 'plan.pdf' });
});

test('what waits for the connection says so beside the way to take it back', () => {
  show(sampleMessage(1, { authorId: 'ada', localStatus: 'queued_offline' }));
  screen.getByText(/Sends when online/);
  screen.getByRole('button', { name: 'Remove' });
});

test('what waits for somebody’s consent doesn’t speak of the connection', () => {
  show(sampleMessage(1, { authorId: 'ada', localStatus: 'queued_offline' }), false, true);
  screen.getByText(/Sends once accepted/);
});

test.each([
  [true, 'Request not accepted', 0],
  [false, 'Could not send', 1],
])('what wasn’t sent to somebody who declined (%s) reads "%s"', (isDeclined, words, retries) => {
  show(sampleMessage(1, { authorId: 'ada', localStatus: 'retryable_failed' }), isDeclined);
  expect(screen.getByRole('status').textContent).toContain(words);
  expect(screen.queryAllByRole('button', { name: 'Retry' })).toHaveLength(retries);
});
