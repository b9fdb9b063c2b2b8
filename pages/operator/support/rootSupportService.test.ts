import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { mails } from '#local/backend/core/accountTables.ts';
import { email_preferences } from '#local/backend/modules/notifications/emailPreferences.ts';
import { support_requests } from '#local/backend/modules/support/requests.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createEmailOperationsService } from '#support/contact/emailOperationsService.ts';
import { createRootSupportService, type SupportWriteRequest, type TicketChange } from './rootSupportService.ts';

const world = openSmallWorld({ each: true });
const { ben, cem, dora } = smallPeople;
const deskOf = (client: SupabaseClient) => createRootSupportService(sampleBackend(client));
const desk = () => deskOf(world.dora);

/** Ben asks for help, and Dora opens his request. */
async function openRequest(message = 'I hear nobody.') {
  await createEmailOperationsService(sampleBackend(world.ben)).submitSupport({ subject: 'No sound', message });
  const { id } = dataOf(await desk().listQueue(null)).data.items[0]!;
  const read = async () => dataOf(await desk().getConversation(id)).data;
  /** Does something about it as it stands now. */
  async function act(change: TicketChange, more: Partial<SupportWriteRequest> = {}) {
    const { revision: expectedRevision } = await read();
    const write = { ticketId: id, expectedRevision, requestId: crypto.randomUUID(), caseId: null, change, ...more };
    return [await desk().carryOut(write), write] as const;
  }
  async function draft(body: string) {
    await act({ operation: 'reply_draft', body });
    const draftEntryId = (await read()).timeline.items[0]!.entryId!;
    const saved = dataOf(await desk().getSavedReplyDelivery(id, draftEntryId)).data;
    const { replySha256 = '', recipientVersion = '' } = saved.review ?? {};
    return { saved, sending: { operation: 'reply_queue', draftEntryId, replySha256, recipientVersion } as const };
  }
  return { id, read, act, draft };
}

test('a request is found, taken, noted, answered as it was read, and settled', async () => {
  const { id, read, act, draft } = await openRequest('Call me: +49 341 1234567.');
  expect(dataOf(await desk().getCounts()).data).toMatchObject({ total: '1', open: '1' });
  for (const query of ['SOUND', id.slice(0, 8)])
    expect(dataOf(await desk().searchSupport(query)).data.items).toHaveLength(1);
  expect(dataOf(await desk().searchSupport('picture')).data.items).toEqual([]);
  expect(dataOf(await desk().getEntryPreview(id, id)).data).toEqual({ text: 'Call me: •••.', truncated: false });

  await act({ operation: 'assignment', assigneeId: dora.id });
  await act({ operation: 'internal_note', body: 'A driver' });
  const { saved, sending } = await draft('Try another cable.');
  expect(saved).toMatchObject({ review: { body: 'Try another cable.' }, eligibility: { canQueue: true } });
  const [answer] = await act(sending);
  expect(dataOf(answer).data.delivery).toMatchObject({ state: 'accepted', reasonCode: null });
  expect(world.db(mails).where({ recipient: ben.email })).toMatchObject([{ body: 'Try another cable.' }]);
  await act({ operation: 'status', status: 'resolved' });
  const { ticket, timeline } = await read();
  expect(ticket).toMatchObject({ status: 'resolved', assigneeId: dora.id });
  expect(timeline.items.map(({ eventType }) => eventType)).toEqual([
    'status_changed',
    'reply_draft',
    'internal_note',
    'assignment_changed',
    'opening_message',
  ]);
});

test('what is asked for twice is done once, and nobody acts on what others have changed', async () => {
  const { read, act, draft } = await openRequest();
  const [, write] = await act({ operation: 'internal_note', body: 'Once' });
  expect(await desk().carryOut(write)).toMatchObject({ ok: true });
  const refused = async (change: TicketChange, more: Partial<SupportWriteRequest>) => {
    const [answer] = await act(change, more);
    return answer.ok || answer.error.code;
  };
  const { requestId } = write;
  expect(await refused({ operation: 'internal_note', body: 'Twice' }, { requestId })).toBe('IDEMPOTENCY_MISMATCH');
  expect(await refused({ operation: 'status', status: 'closed' }, { expectedRevision: '1' })).toBe('REVISION_CONFLICT');

  const { sending } = await draft('Hello');
  const old = { expectedRevision: '2' };
  expect(await refused(sending, old)).toBe('REVISION_CONFLICT');
  const digest = 'a'.repeat(64);
  expect(await refused({ ...sending, replySha256: digest }, {})).toBe('REPLY_REVIEW_MISMATCH');
  expect(await refused({ ...sending, recipientVersion: digest }, {})).toBe('RECIPIENT_REVIEW_MISMATCH');
  const [, sent] = await act(sending);
  expect(await desk().carryOut(sent)).toMatchObject({ ok: true });
  expect(world.db(mails).where({ recipient: ben.email })).toHaveLength(1);
  expect((await read()).timeline.items).toHaveLength(3);
});

test.each<[string, TicketChange, Partial<SupportWriteRequest>?]>([
  ['an empty note', { operation: 'internal_note', body: ' \n' }],
  ['an endless reply', { operation: 'reply_draft', body: '🐟'.repeat(5_001) }],
  ['a status that nobody sets', { operation: 'status', status: 'merged' as 'closed' }],
  ['somebody who answers nobody', { operation: 'assignment', assigneeId: cem.id }],
  ['a case without a name', { operation: 'status', status: 'closed' }, { caseId: ' ' }],
])('%s is refused', async (_, change, more) => {
  const { act } = await openRequest();
  expect((await act(change, more))[0]).toMatchObject({ error: { code: 'VALIDATION_ERROR' } });
});

test('people who want no such mail get none, and a reply that could deceive them never leaves', async () => {
  const { act, draft } = await openRequest();
  world.db(email_preferences).insert({ user_id: ben.id, support_updates: false });
  const [answer] = await act((await draft('Hello')).sending);
  expect(dataOf(answer).data.delivery).toMatchObject({ state: 'suppressed', reasonCode: 'EMAIL_SUPPRESSED' });
  const { saved, sending } = await draft('Open \u202Egpj.exe');
  expect(saved.eligibility).toEqual({ canQueue: false, reasonCode: 'REPLY_CONTENT_UNSAFE' });
  expect((await act(sending))[0]).toMatchObject({ error: { code: 'REPLY_CONTENT_UNSAFE' } });
  expect(world.db(mails).where({ recipient: ben.email })).toEqual([]);
});

test('long lists come in parts, and only operators read them', async () => {
  const { id, act } = await openRequest();
  for (let number = 1; number <= 26; number += 1) {
    world.db(support_requests).insert({ user_id: ben.id, subject: `Older ${number}`, message: 'Help' });
    await act({ operation: 'internal_note', body: `Note ${number}` });
  }
  const first = dataOf(await desk().listQueue(null)).data;
  const second = dataOf(await desk().listQueue(first.nextCursor)).data;
  expect([first.items.length, second.items.map(({ id }) => id).at(-1), second.hasMore]).toEqual([25, id, false]);
  const countEvents = async (pages: number) => {
    const { timeline } = dataOf(await desk().getConversation(id, pages)).data;
    return [timeline.items.length, timeline.hasMore];
  };
  expect([await countEvents(1), await countEvents(2)]).toEqual([
    [25, true],
    [27, false],
  ]);
  for (const read of [deskOf(world.ben).getConversation(id), deskOf(world.ben).listQueue(null)])
    expect(await read).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
});
