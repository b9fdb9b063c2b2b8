import { setTimeout as pass } from 'node:timers/promises';
import { expect, test } from 'vitest';
import type { Database } from '../backend/core/database.ts';
import { seed } from '../backend/core/module.ts';
import { messages } from '../backend/modules/chat/messages.ts';
import { direct_message_reactions, direct_messages } from '../backend/modules/direct/conversations.ts';
import { openConversation } from '../backend/modules/direct/inbox.ts';
import { friendshipOf, friendships } from '../backend/modules/people/relations.ts';
import { attach } from '../backend/world/build/addConversation.ts';
import { paint } from '../backend/world/build/paint.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
import { steadyId } from '../backend/world/steadyId.ts';
import { say } from './conversation.ts';
import { journey } from './journey.ts';

const count = 100_000;
const picture =
  '<svg xmlns="http://www.w3.org/2000/svg" width="600" height="400"><rect width="600" height="400"/></svg>';

/** One after the other, with pictures at the end. */
const manyMessages = seed(async services => {
  const photo = await paint(picture, 600, 400);
  for (let number = 1; number <= count; number++) {
    const message = services.db(messages).insert({
      community_id: small.community,
      channel_id: small.general,
      author_id: smallPeople.ada.id,
      body: `Number ${number}`,
      sequence: number,
      created_at: new Date(Date.UTC(2026, 0, 1) + number * 60_000).toISOString(),
    });
    if (number > count - 5) attach(services, message, `photo-${number}`, photo);
  }
});

const talkCount = 10_000;
const conversation = steadyId('long conversation');

/** What Ada has told Ben over a week. */
const longConversation = seed(({ db }) => {
  const { ada, ben } = smallPeople;
  db(friendships).insert(friendshipOf(ada.id, ben.id));
  openConversation(db, ada.id, ben.id, conversation);
  for (let number = 1; number <= talkCount; number++) tell(db, number);
});

const tell = (db: Database, number: number) =>
  db(direct_messages).insert({
    conversation_id: conversation,
    author_id: smallPeople.ada.id,
    // Its time may follow without a space.
    body: `Number ${number}.`,
    created_at: new Date(Date.UTC(2026, 0, 1) + number * 60_000).toISOString(),
  });

const { ben, backend } = await journey({ people: ['ben'], seeds: [manyMessages, longConversation] });

const area = ben.page.locator('section:has(> div > :is(.message-list, .direct-message-list))');

/** The numbers in view, each with the distance of its upper edge from the foot. */
const inView = () =>
  area.evaluate(view => {
    const { top, bottom } = view.getBoundingClientRect();
    return Array.from(view.querySelectorAll('[data-message-id]')).flatMap(row => {
      const place = row.getBoundingClientRect();
      const number = Number(/Number (\d+)/.exec(row.textContent)?.[1]);
      return place.bottom > top && place.top < bottom ? { number, distance: bottom - place.top } : [];
    });
  });

/** Scrolls until a number is in view. Answers all that came into it, and by how much the rows moved too far. */
const goBack = (goal: number) =>
  area.evaluate(async (view, goal) => {
    const step = 600;
    const seen: number[] = [];
    const jumps: number[] = [];
    while ((seen.at(-1) ?? Number.POSITIVE_INFINITY) > goal) {
      const { top, bottom } = view.getBoundingClientRect();
      const rows = Array.from(view.querySelectorAll('[data-message-id]')).filter(row => {
        const place = row.getBoundingClientRect();
        return place.bottom > top && place.top < bottom;
      });
      for (const row of rows.reverse()) {
        const number = Number(/Number (\d+)/.exec(row.textContent)?.[1]);
        if (number < (seen.at(-1) ?? Number.POSITIVE_INFINITY)) seen.push(number);
      }
      const held = rows.at(-1)!;
      const before = held.getBoundingClientRect().top;
      view.scrollTop -= step;
      await new Promise(requestAnimationFrame);
      const moved = held.getBoundingClientRect().top - before;
      // Where the past has yet to arrive there is less to scroll.
      if (moved < -1 || moved > step + 1) jumps.push(moved);
    }
    return { seen, jumps };
  }, goal);

test('a long channel opens at its newest message and stays there while its pictures come', async () => {
  const mend = backend.trouble.delay('/object/', 400);
  await ben.page.locator('[data-nav-key="communities"]').click();
  await ben.page.getByRole('button', { name: 'Open Small world' }).last().click();
  const newest = ben.page.locator('[data-message-id]').filter({ hasText: `Number ${count}` });
  await expect.poll(() => newest.locator('img[width]').evaluate(one => (one as HTMLImageElement).complete)).toBe(true);
  mend();
  const last = (await inView()).at(-1)!;
  const { height } = (await newest.boundingBox())!;
  expect(last).toMatchObject({ number: count });
  expect(last.distance).toBeGreaterThanOrEqual(height);
});

test('whoever looks away and comes back finds the same place', async () => {
  await goBack(count - 200);
  const before = await inView();
  const asked = backend.countRequests('GET /rest/v1/messages');
  await ben.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect.poll(() => backend.countRequests('GET /rest/v1/messages')).toBeGreaterThan(asked);
  expect(await inView()).toEqual(before);
});

test('two thousand messages back there was no jump, and nothing is missing or there twice', async () => {
  await ben.page.getByRole('button', { name: 'Go to latest' }).click();
  await expect.poll(async () => (await inView()).at(-1)?.number).toBe(count);
  const { seen, jumps } = await goBack(count - 2_000);
  expect(jumps).toEqual([]);
  expect(seen).toEqual(Array.from({ length: seen.length }, (_, index) => count - index));
});

test('an answer leads to what it answers, as often as it is asked', async () => {
  await ben.page.getByRole('button', { name: 'Go to latest' }).click();
  await expect.poll(async () => (await inView()).at(-1)?.number).toBe(count);
  await goBack(count - 60);
  const { number } = (await inView())[1]!;
  const answered = ben.page
    .locator('[data-message-id]')
    .filter({ hasText: `Number ${number}` })
    .first();
  await answered.hover();
  await ben.page.getByRole('button', { name: 'Reply' }).click();
  await say(ben, 'Yes');
  await ben.page.getByText('Delivered').waitFor();
  for (const _ of ['once', 'again']) {
    await ben.page.locator('.chat-original').last().click();
    const isSeen = () => answered.evaluate(row => row.getBoundingClientRect().top > 0);
    await expect.poll(isSeen).toBe(true);
    await ben.page.getByRole('button', { name: 'Go to latest' }).click();
    await expect.poll(isSeen).toBe(false);
  }
});

test('nor is there one between two, while the other goes on writing and reacts to what is read', async () => {
  await ben.page.locator('[data-nav-key="dm"]').click();
  await ben.page.locator('.direct-conversation').filter({ hasText: 'Ada' }).click();
  await expect.poll(async () => (await inView()).at(-1)?.number).toBe(talkCount);
  let isBack = false;
  const going = goBack(talkCount - 2_000).finally(() => {
    isBack = true;
  });
  let newest = talkCount;
  while (!isBack) {
    tell(backend.db, ++newest);
    const [{ number: read = talkCount } = {}] = await inView();
    react(read);
    await pass(200);
  }
  const { seen, jumps } = await going;
  expect(jumps).toEqual([]);
  const old = seen.filter(number => number <= talkCount);
  expect(old).toEqual(Array.from({ length: old.length }, (_, index) => talkCount - index));
  await ben.page.getByRole('button', { name: /go to the latest$/ }).click();
  await expect.poll(async () => (await inView()).at(-1)?.number).toBe(newest);
  react(newest);
  await ben.page.locator('.chat-reactions button').last().waitFor();
});

function react(number: number): void {
  const { id: message_id } = backend.db(direct_messages).find({ body: `Number ${number}.` })!;
  const reaction = { message_id, user_id: smallPeople.ada.id, emoji: '👍' };
  backend.db(direct_message_reactions).upsert(reaction, ['message_id', 'user_id', 'emoji']);
}
