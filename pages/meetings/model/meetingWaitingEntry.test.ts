import { expect, test } from 'vitest';
import { readWaitingEntry } from './meetingWaitingEntry.ts';

const entry = {
  id: 'entry',
  userId: 'ben',
  displayName: 'Ben',
  requestedRole: 'participant',
  status: 'denied',
  requestMessage: 'I bring cake',
  inviteId: 'invite',
  requestedAt: '2026-01-01T12:00:00Z',
  expiresAt: '2026-01-01T12:15:00Z',
  resolvedAt: '2026-01-01T12:05:00Z',
  decisionNote: 'Tomorrow',
};
const row = {
  id: 'entry',
  user_id: 'ben',
  display_name: 'Ben',
  requested_role: 'participant',
  status: 'denied',
  request_message: 'I bring cake',
  invite_id: 'invite',
  requested_at: '2026-01-01T12:00:00Z',
  expires_at: '2026-01-01T12:15:00Z',
  resolved_at: '2026-01-01T12:05:00Z',
  decision_note: 'Tomorrow',
};

test.each([
  ['fields', entry],
  ['columns', row],
])('reads who waits from the names of %s', (_, reply) => {
  expect(readWaitingEntry(reply)).toEqual(entry);
});
