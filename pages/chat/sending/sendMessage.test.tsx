import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { createShell } from '#shell/start/createShell.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { messageStore } from '../history/messageStore.ts';
import { sampleMessage } from '../history/sampleMessage.ts';
import { type MessageService, messageService } from '../messages/messageService.ts';
import { pollService } from '../polls/pollService.ts';
import { removeUnsentMessage, retryMessage, sendMessage } from './sendMessage.ts';
import { showUnsentMessages } from './unsentMessages.ts';

const place = { communityId: 'sky', channelId: 'stars' };
const pushToast = vi.spyOn(toasts, 'pushToast');
const send = vi.fn<MessageService['sendMessage']>();
let isOnline = true;
let shell: Shell;

beforeEach(() => {
  isOnline = true;
  vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => isOnline);
  vi.clearAllMocks();
  let sent = 0;
  send.mockImplementation(async ({ communityId, channelId, body, clientMessageId = null }) => {
    sent += 1;
    const message = { communityId, channelId, body, clientMessageId, authorId: 'linus', sequence: sent };
    const times = { createdAt: new Date().toISOString(), editedAt: null, deletedAt: null };
    return { ok: true, data: { id: `m${sent}`, replyToMessageId: null, threadId: null, ...message, ...times } };
  });
  localStorage.clear();
  openPage();
});
function openPage(userId = 'linus') {
  shell = createShell({ userId, features: [], report: vi.fn() });
  Object.assign(shell.use(messageService), { sendMessage: send });
  shell.start();
  const channels = [sampleChannel('stars'), sampleChannel('news', { type: 'announcement' })];
  const categories = [{ id: 'talk', name: 'Talk', position: 0, channels }];
  shell.use(communityStore).addCommunity(sampleCommunity({ categories }));
}
afterEach(() => shell.stop());
afterAll(() => vi.restoreAllMocks());

const list = () => shell.use(messageStore).of('stars').getSnapshot().messages;
const states = () => list().map(({ body, localStatus }) => `${body}: ${localStatus}`);
const find = (body: string) => ({ ...place, id: list().find(message => message.body === body)!.id });

test('what was written offline goes out in order once the network is back, without what was taken back', async () => {
  isOnline = false;
  for (const body of ['one', 'two', 'three']) expect(sendMessage(shell, place, { body })).toBe(true);
  expect(states()).toEqual(['one: queued_offline', 'two: queued_offline', 'three: queued_offline']);
  removeUnsentMessage(shell, find('two'));
  isOnline = true;
  await vi.waitFor(() => expect(states()).toEqual(['one: sent', 'three: sent']));
  expect(send.mock.calls.map(([{ body }]) => body)).toEqual(['one', 'three']);
  expect(pushToast.mock.calls).toEqual([['The unsent message was removed from this device.']]);
});

test('a message on its way can’t be taken back', async () => {
  isOnline = false;
  sendMessage(shell, place, { body: 'one' });
  const answer = Promise.withResolvers<never>();
  send.mockReturnValueOnce(answer.promise);
  isOnline = true;
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  removeUnsentMessage(shell, find('one'));
  expect(states()).toEqual(['one: sending']);
  expect(pushToast).not.toHaveBeenCalled();
  answer.resolve({ ok: false, error: { code: 'MESSAGE_SEND_FAILED', message: '' } } as never);
  await vi.waitFor(() => expect(states()).toEqual(['one: failed']));
  removeUnsentMessage(shell, find('one'));
  expect(states()).toEqual([]);
});

const lost = {
  ...{ category: 'network', code: 'MESSAGE_SEND_NETWORK', retryable: true, operation: 'community_message' },
  ...{ userMessage: 'Lost.', message: 'Lost.', correlationId: 'c' },
} as const;

test('a refused message leaves no trace but the reason, and the text with whoever wrote it', async () => {
  expect(sendMessage(shell, { ...place, channelId: 'news' }, { body: 'Hello' })).toBe(false);
  expect(sendMessage(shell, { ...place, channelId: 'gone' }, { body: 'Hello' })).toBe(false);
  const poll = { question: 'Tonight?', options: ['Yes'], allowMultiple: false };
  expect(sendMessage(shell, place, { body: 'Hello', poll })).toBe(false);
  expect(sendMessage(shell, place, { body: 'x'.repeat(4_001) })).toBe(false);
  expect(pushToast).toHaveBeenCalledTimes(4);
  expect([states(), send.mock.calls]).toEqual([[], []]);
});

test('a message that the backend turns out to have is not sent twice', async () => {
  const conflict = {
    ...{ category: 'conflict', code: 'MESSAGE_SEND_CONFLICT', retryable: false, operation: 'community_message' },
    ...{ userMessage: 'Known.', message: 'Known.', correlationId: 'c' },
  } as const;
  send.mockResolvedValue({ ok: false, error: conflict });
  const refresh = vi.spyOn(shell.use(messageStore), 'refreshChannel').mockResolvedValueOnce();
  sendMessage(shell, place, { body: 'one' });
  await vi.waitFor(() => expect(states()).toEqual(['one: failed']));
  refresh.mockImplementationOnce(async () => {
    const { clientMessageId = null } = list().find(({ body }) => body === 'two') ?? {};
    const stored = sampleMessage(2, { authorId: 'linus', body: 'two', clientMessageId });
    const page = { messages: [stored], hasOlder: true, hasNewer: false };
    shell.use(messageStore).replaceChannelMessages(place, page, { joins: true });
  });
  sendMessage(shell, place, { body: 'two' });
  await vi.waitFor(() => expect(states()).toEqual(['two: sent', 'one: failed']));
});

test('when a poll can’t be made, only the poll is tried again', async () => {
  const create = vi
    .spyOn(shell.use(pollService), 'create')
    .mockResolvedValue({ ok: false, error: { code: 'POLL_CREATION_FAILED' } });
  const poll = { question: 'Tonight?', options: ['Yes', 'No'], allowMultiple: false };
  send.mockResolvedValueOnce({ ok: false, error: lost });
  sendMessage(shell, place, { body: poll.question, poll });
  await vi.waitFor(() => expect(states()).toEqual(['Tonight?: retryable_failed']));
  retryMessage(shell, find(poll.question));
  await vi.waitFor(() => expect(create).toHaveBeenCalled());
  await vi.waitFor(() => expect(pushToast.mock.lastCall![3]?.label).toBe('Retry'));
  pushToast.mock.lastCall![3]!.onSelect();
  expect(create.mock.calls).toEqual([[{ ...poll, messageId: 'm1' }], [{ ...poll, messageId: 'm1' }]]);
  expect(send).toHaveBeenCalledTimes(2);
});

test('what the network lost is sent again under the same name', async () => {
  send.mockResolvedValueOnce({ ok: false, error: lost });
  sendMessage(shell, place, { body: 'one' });
  await vi.waitFor(() => expect(states()).toEqual(['one: retryable_failed']));
  expect(pushToast.mock.lastCall![0]).toContain('cannot reach the chat service');
  retryMessage(shell, find('one'));
  expect(states()).toEqual(['one: sending']);
  await vi.waitFor(() => expect(states()).toEqual(['one: sent']));
  const [first, second] = send.mock.calls.map(([{ clientMessageId }]) => clientMessageId);
  expect(first).toBe(second);
  expect(pushToast.mock.lastCall).toEqual(['Your message was sent.', 'success']);
});

test('what a page could not send waits in the next one, until it is sent or turns out to be', async () => {
  for (const body of ['one', 'two', 'three', 'four']) {
    send.mockResolvedValueOnce({ ok: false, error: lost });
    sendMessage(shell, place, { body });
  }
  await vi.waitFor(() => expect(states()).toContain('four: retryable_failed'));
  removeUnsentMessage(shell, find('two'));
  const { clientMessageId } = list().find(({ body }) => body === 'three')!;

  const reopen = (userId: string) => {
    shell.stop();
    openPage(userId);
    showUnsentMessages(shell);
  };
  reopen('linus');
  expect(states()).toEqual(['one: retryable_failed', 'three: retryable_failed', 'four: retryable_failed']);
  retryMessage(shell, find('one'));
  await vi.waitFor(() => expect(states()).toContain('one: sent'));
  const arrived = sampleMessage(9, { authorId: 'linus', body: 'three', clientMessageId });
  const page = { messages: [arrived], hasOlder: true, hasNewer: false };
  shell.use(messageStore).replaceChannelMessages(place, page, { joins: true });
  expect(states()).toEqual(['one: sent', 'three: sent', 'four: retryable_failed']);
  reopen('linus');
  expect(states()).toEqual(['four: retryable_failed']);
  reopen('grace');
  expect(states()).toEqual([]);
});
