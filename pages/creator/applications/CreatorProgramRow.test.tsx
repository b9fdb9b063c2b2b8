import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import type { NotificationInbox } from '#notifications/inbox/notificationItem.ts';
import { sampleNotification } from '#notifications/inbox/sampleNotifications.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import type { PublisherApplication } from '../programme/programRecords.ts';
import { publisherProgramService } from '../programme/publisherProgramService.ts';
import { CreatorProgramRow } from './CreatorProgramRow.tsx';

test('whoever looks while their application is decided reads how', async () => {
  const list = vi.spyOn(publisherProgramService, 'listOwnApplications');
  const answer = (status: string) => list.mockResolvedValue({ ok: true, data: [{ status } as PublisherApplication] });
  const inbox = createStore({ items: [] } as unknown as NotificationInbox);
  const markRead = vi.fn();
  answer('submitted');
  renderInShell(<CreatorProgramRow />, [
    { name: 'inbox', provides: [standIn(notificationCenter, { ...inbox, markRead })] },
  ]);
  await screen.findByText('In review');
  answer('approved');
  const localCopy = { kind: 'application', program: 'creator', event: 'approved' } as const;
  act(() => inbox.set({ ...inbox.getSnapshot(), items: [sampleNotification({ localCopy })] }));
  await screen.findByText('Approved');
  expect(markRead).toHaveBeenCalledOnce();
  list.mockRestore();
});
