import { expect, test } from 'vitest';
import { seed } from '../backend/core/module.ts';
import { messages } from '../backend/modules/chat/messages.ts';
import { attach } from '../backend/world/build/addConversation.ts';
import { paint } from '../backend/world/build/paint.ts';
import { small, smallPeople } from '../backend/world/smallWorld.ts';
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

const { ben, backend } = await journey({ people: ['ben'], seeds: [manyMessages] });

const area = ben.page.locator('section:has(> div > .message-list)');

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
