import { expect, test } from 'vitest';
import { readDirectCall } from './directCallRecord.ts';

const call = {
  id: 'call',
  conversation_id: 'conversation',
  created_by: 'ada',
  call_type: 'video',
  status: 'ringing',
  started_at: '2026-01-01T12:00:00Z',
  participants: [{ user_id: 'ben' }],
};

test.each([
  ['as it is', call],
  ['as JSON', JSON.stringify(call)],
  ['in a record', { call }],
  ['as JSON in a record', { call: JSON.stringify(call) }],
])('reads a call that comes %s', (_, answer) => {
  expect(readDirectCall(answer)).toMatchObject({ id: 'call', conversationId: 'conversation', status: 'ringing' });
});

test.each([null, '', 'no JSON', { call: null }, { ...call, status: 'gone' }])('%j is no call', answer => {
  expect(readDirectCall(answer)).toBeUndefined();
});
