import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { directFiles } from '../../files/directFiles.ts';
import type { GroupThread } from '../../records/groupConversation.ts';
import { GroupDetailsPanel } from './GroupDetailsPanel.tsx';

test('a picture leads to all that others have shown, also to those without a place beside it, but to nothing of somebody blocked', async () => {
  const messages = Array.from({ length: 8 }, (_, at) => ({
    id: `${at}`,
    author_id: at === 3 ? 'mallory' : 'ada',
    created_at: `2026-01-0${at + 1}`,
    body: '',
    attachments: [{ id: `file${at}`, file_name: `Lake ${at}`, storage_path: `a/b/${at}`, mime_type: 'image/png' }],
  }));
  const group = { id: 'group', name: 'Swimmers', members: [], messages } as unknown as GroupThread;
  const createVerifiedAttachmentUrl = async (path: string) =>
    ({ ok: true, data: `https://files.example/${path}` }) as const;
  const { shell } = renderInShell(<GroupDetailsPanel group={group} onClose={() => {}} />, [
    {
      name: 'files',
      provides: [
        provide(directFiles, { createVerifiedAttachmentUrl }),
        provide(blockedUserIds, createStore(['mallory'])),
      ],
    },
  ]);
  fireEvent.click(await screen.findByRole('button', { name: 'Preview Lake 7' }));
  expect(shell.overlays.getSnapshot().preview?.gallery?.map(({ alt }) => alt)).toEqual(
    [7, 6, 5, 4, 2, 1, 0].map(number => `Lake ${number}`),
  );
});

test('nobody is taken out of a group by a slip in their menu', async () => {
  const ben = { id: 'ben', name: 'Ben', admin: false };
  const group = { id: 'group', name: 'Swimmers', admin: true, members: [ben], messages: [] } as unknown as GroupThread;
  renderInShell(
    <>
      <GroupDetailsPanel group={group} onClose={() => {}} />
      <DialogLayer />
    </>,
  );
  fireEvent.click(screen.getByRole('button', { name: 'Member actions · Ben' }));
  fireEvent.click(await screen.findByRole('menuitem', { name: 'Remove' }));
  await screen.findByRole('alertdialog', { name: 'Remove Ben from the group?' });
});
