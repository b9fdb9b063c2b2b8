import { expect, test, vi } from 'vitest';
import { frequentCommunityStore } from '#communities/frame/frequentCommunityStore.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import type { DirectConversation } from '#direct/records/directConversation.ts';
import { createShell } from '#shell/start/createShell.ts';
import { lendHome, sortConversations } from './lendHome.ts';

const talk = (id: string, hour: number, rest: Partial<DirectConversation> = {}): DirectConversation => ({
  id,
  participantUserId: id,
  participantName: id,
  participantUsername: id,
  participantStatus: 'online',
  lastMessagePreview: '',
  updatedAt: new Date(2026, 0, 1, hour).toISOString(),
  unreadCount: 0,
  acceptanceState: 'accepted',
  peerAcceptanceState: 'accepted',
  peerShareReadReceipts: true,
  ...rest,
});

test('whoever waits for an answer stands first, unless they are muted, and nobody whom the person has put away', () => {
  const talks = [
    talk('read late', 9),
    talk('unread early', 1, { unreadCount: 1 }),
    talk('unread late', 2, { unreadCount: 3 }),
    talk('read early', 8),
    talk('stranger', 10, { acceptanceState: 'pending' }),
    talk('archived', 11, { archivedAt: '2026-01-01' }),
    talk('blocked', 12, { unreadCount: 9 }),
    talk('muted', 7, { unreadCount: 9, mutedUntil: '2999-01-01T00:00:00Z' }),
  ];
  const sorted = sortConversations(talks, ['blocked']);
  expect(sorted.map(({ id }) => id)).toEqual(['unread late', 'unread early', 'read late', 'read early', 'muted']);
  expect(sorted.at(-1)?.unreadCount).toBe(0);
});

test('a community that the person opens often has a place among a dozen, however late they joined it', () => {
  const shell = createShell({ features: [], userId: 'linus', report: vi.fn() });
  for (let number = 1; number <= 13; number += 1) {
    shell.use(communityStore).addCommunity(sampleCommunity({ id: `${number}` }));
  }
  shell.use(frequentCommunityStore).record('13');
  const listed = lendHome(shell).getSnapshot().communities;
  expect([listed.length, listed.at(-1)?.id]).toEqual([12, '13']);
});
