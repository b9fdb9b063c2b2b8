import { expect, test } from 'vitest';
import { totalUnreadCount } from './dmUnread.ts';

const now = Date.parse('2030-01-01T12:00:00Z');
const later = (milliseconds: number) => new Date(now + milliseconds).toISOString();

test('conversations that are archived, muted, with somebody blocked or not accepted yet stay silent', () => {
  const conversations = [
    { participantUserId: 'ada', unreadCount: 2 },
    { participantUserId: 'ben', unreadCount: 4, archivedAt: later(-1) },
    { participantUserId: 'cem', unreadCount: 8 },
    { participantUserId: 'dora', unreadCount: 16, mutedUntil: later(1) },
    { participantUserId: 'eve', unreadCount: 32, mutedUntil: later(-1) },
    { participantUserId: 'finn', unreadCount: 64, acceptanceState: 'pending' as const },
  ].map(conversation => ({ acceptanceState: 'accepted' as const, ...conversation }));
  expect(totalUnreadCount(conversations, ['cem'], now)).toBe(2 + 32);
});
