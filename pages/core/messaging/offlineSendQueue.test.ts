/*
 * Drives the send queue through lost connections, unanswered sends, slow sends and changes of
 * account. Each test passes its own send function and records what it was called with, so the
 * order of calls can be compared with what each caller's promise gives. A send that throws is
 * final and reaches its caller, one that resolves to undefined is tried again, and a canceled
 * message resolves to a result with the code QUEUE_CANCELED instead of rejecting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { requestDiscipline } from '../backend/requestDiscipline.ts';
import { createOfflineSendQueue } from './offlineSendQueue.ts';

const page = new EventTarget();
let browser: { onLine: boolean };

beforeEach(() => {
  browser = { onLine: false };
  vi.stubGlobal('navigator', browser);
  // Bound to `page`, because a call to the bare global would not carry the target on which
  // `reconnect` dispatches.
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
});
afterEach(() => {
  vi.unstubAllGlobals();
  // The subject lives in a shared module object, so an account set by one test would otherwise
  // carry over into the next.
  requestDiscipline.setSubject(null);
});

function reconnect() {
  // The flag changes before the event, so a listener that reads `navigator.onLine` already finds
  // it true.
  browser.onLine = true;
  page.dispatchEvent(new Event('online'));
}

/**
 * The body repeats the id, so the recorded bodies tell which message was sent.
 */
const message = (clientMessageId: string, channelId = 'general') => ({
  communityId: 'c',
  channelId,
  authorId: 'a',
  body: clientMessageId,
  clientMessageId,
  localOrder: 1,
});

test('what is written offline leaves once each and in order, whatever becomes of the one before', async () => {
  const queue = createOfflineSendQueue();
  const sent: string[] = [];
  const send = async ({ body }: { body: string }) => {
    sent.push(body);
    if (body === 'first') throw new Error('refused');
    return body;
  };
  const first = queue.enqueue(message('first'), send);
  const second = queue.enqueue(message('second'), send);
  // The same client id again: both promises answer "second", although the text is sent once.
  const again = queue.enqueue(message('second'), send);
  const withdrawn = queue.enqueue(message('withdrawn'), send);
  expect(queue.cancelPending('withdrawn')).toBe(true);
  expect(queue.cancelPending('unknown')).toBe(false);
  expect(queue.getSnapshot('c', 'general')).toMatchObject({ pending: true, pendingCount: 3, totalPending: 3 });
  reconnect();
  await expect(first).rejects.toThrow('refused');
  expect(await Promise.all([second, again])).toEqual(['second', 'second']);
  expect(await withdrawn).toMatchObject({ ok: false, error: { code: 'QUEUE_CANCELED' } });
  expect(sent).toEqual(['first', 'second']);
  expect(queue.getSnapshot('c', 'general')).toMatchObject({ pending: false, totalPending: 0 });
});

test('what nobody answers is tried again and holds up its own place only, until something gets through', async () => {
  vi.useFakeTimers();
  browser.onLine = true;
  const queue = createOfflineSendQueue();
  const tries: string[] = [];
  let isThere = false;
  const send = async ({ body }: { body: string }) => {
    tries.push(body);
    // Undefined means that no answer came, which leads to another try, unlike an error.
    return isThere ? body : undefined;
  };
  const direct = { directConversationId: 'ben', clientMessageId: 'direct', body: 'direct' };
  const answers = [message('first'), message('second'), direct].map(one => queue.enqueue(one, send));
  await vi.advanceTimersByTimeAsync(60_000);
  // "second" was never tried, since "first" still holds up their channel; the direct conversation
  // is a separate place.
  expect(new Set(tries)).toEqual(new Set(['first', 'direct']));
  expect(tries.length).toBeLessThan(40);
  isThere = true;
  // Emptied in place, because `send` keeps pushing to this same array.
  tries.length = 0;
  const last = queue.enqueue(message('last', 'other'), send);
  // Nobody waits for the end of a pause.
  await vi.advanceTimersByTimeAsync(0);
  expect(await Promise.all([...answers, last])).toEqual(['first', 'second', 'direct', 'last']);
  // "direct" is filtered out so that the check depends only on the channels: "second" must still
  // follow "first", while "last" belongs to another channel.
  expect(tries.filter(body => body !== 'direct')).toEqual(['first', 'last', 'second']);
  vi.useRealTimers();
});

test('what takes long overtakes nothing, and holds up texts for a moment only', async () => {
  browser.onLine = true;
  const queue = createOfflineSendQueue();
  const sent: string[] = [];
  const film = Promise.withResolvers<void>();
  const send = (wait?: Promise<void>) => async (input: { body: string }, signal: AbortSignal) => {
    // Recorded before the wait, so `sent` shows when sends begin, not when they end.
    sent.push(input.body);
    await wait;
    return signal.aborted ? undefined : input.body;
  };
  const picture = queue.enqueue(message('picture'), send(new Promise(go => setTimeout(go, 50))), { isSlow: true });
  // The text is queued while the picture still needs 50 ms, and the race shows that the picture
  // settles first.
  expect(await Promise.race([picture, queue.enqueue(message('text'), send())])).toBe('picture');
  const before = queue.enqueue(message('before'), send());
  const slow = queue.enqueue(message('film'), send(film.promise), { isSlow: true });
  const next = queue.enqueue(message('next film'), send(), { isSlow: true });
  // "after" gets through although the film's promise is still unresolved, so a slow send delays
  // texts for a limited time only.
  expect(await Promise.all([before, queue.enqueue(message('after'), send())])).toEqual(['before', 'after']);
  // "next film" is missing here: a second slow message waits while the first is under way.
  expect(sent).toEqual(['picture', 'text', 'before', 'film', 'after']);
  // Withdrawn in the middle of its send, the film still answers with the cancellation, though its
  // send ends only afterwards.
  queue.cancelPending('film');
  film.resolve();
  expect([await slow, await next]).toMatchObject([{ error: { code: 'QUEUE_CANCELED' } }, 'next film']);
});

test('what one account wrote never leaves under another', async () => {
  const queue = createOfflineSendQueue();
  const send = vi.fn(async () => 'sent');
  const written = queue.enqueue(message('secret'), send);
  // The account changes before the connection returns, so the message is canceled without a single
  // call of `send`.
  requestDiscipline.setSubject('somebody else');
  reconnect();
  expect(await written).toMatchObject({ ok: false, error: { code: 'QUEUE_CANCELED' } });
  expect(send).not.toHaveBeenCalled();
});

test('whoever signs in again sends what waited, though the first wait has not ended', async () => {
  const queue = createOfflineSendQueue();
  const send = vi.fn(async () => 'sent');
  const before = queue.enqueue(message('one'), send);
  requestDiscipline.setSubject('ada');
  // The same id under the new account must count as a new message and not share the canceled
  // answer of the earlier one.
  const after = queue.enqueue(message('one'), send);
  reconnect();
  expect(await Promise.all([before, after])).toMatchObject([{ error: { code: 'QUEUE_CANCELED' } }, 'sent']);
  expect(queue.getGlobalSnapshot().totalPending).toBe(0);
});

test('refuses the 26th message of a channel and the 101st of all', async () => {
  const queue = createOfflineSendQueue();
  const send = async () => 'sent';
  const answers = Array.from({ length: 5 * 26 }, (_, index) =>
    queue.enqueue(message(`m${index}`, `channel-${Math.floor(index / 26)}`), send),
  );
  expect(queue.getGlobalSnapshot().totalPending).toBe(100);
  reconnect();
  const refused = (await Promise.all(answers)).flatMap((answer, index) => (answer === 'sent' ? [] : index));
  // Indexes 25, 51 and 77 are the 26th in their channels, which leaves 75 accepted. The fourth
  // channel adds 25 more, up to index 102, and from 103 on the total of 100 refuses the remaining
  // 27.
  expect(refused).toEqual([25, 51, 77, ...Array.from({ length: 27 }, (_, index) => 103 + index)]);
});

test('numbers the messages of each channel', () => {
  const queue = createOfflineSendQueue();
  expect([queue.nextLocalOrder('c', 'a'), queue.nextLocalOrder('c', 'a'), queue.nextLocalOrder('c', 'b')]).toEqual([
    1, 2, 1,
  ]);
  // Two numbers were taken for channel "a", so the snapshot names 3 as the next; channel "b" does
  // not affect it.
  expect(queue.getSnapshot('c', 'a').nextLocalOrder).toBe(3);
});
