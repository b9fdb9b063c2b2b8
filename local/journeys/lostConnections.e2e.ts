import type { Locator, Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { messages } from '../backend/modules/chat/messages.ts';
import { small } from '../backend/world/smallWorld.ts';
import { field, readBackTo } from './conversation.ts';
import { isFullLength } from './isFullLength.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';

/** How many messages each person writes, and what happens meanwhile. */
const plan = isFullLength ? { messages: 334, drops: 20, restarts: 2 } : { messages: 12, drops: 3, restarts: 1 };

const world = await journey({ people: ['ada', 'ben', 'dora'], channel: 'general' });
const people = [world.ada, world.ben, world.dora];

const unsent = ({ page }: Person) => page.locator('.chat-heading [data-tone]:not([data-tone="calm"])');
const stored = () => world.backend.db(messages).where({ channel_id: small.general });
const countStored = ({ name }: Person) => stored().filter(({ body }) => body.startsWith(name)).length;

/** Nobody writes on and on while nothing gets through. */
const mostUnsent = 10;

async function write(person: Person): Promise<void> {
  for (let number = 1; number <= plan.messages; number++) {
    await waitForUnsent(person, mostUnsent);
    await field(person).fill(`${person.name} ${number}`);
    await expect.poll(() => sendFrom(field(person)), { timeout: 60_000 }).toBe('');
  }
}

/** Answers what is left in the field: whoever writes faster than people do is asked to wait. */
async function sendFrom(field: Locator): Promise<string> {
  await field.press('Enter');
  return field.inputValue();
}

/** Nobody has to press anything for that. */
const waitForUnsent = (person: Person, most: number) =>
  expect.poll(() => unsent(person).count(), { timeout: 60_000 }).toBeLessThanOrEqual(most);

const someoneWaits = () =>
  expect.poll(async () => Math.max(...(await Promise.all(people.map(one => unsent(one).count()))))).toBeGreaterThan(1);

const loseAnswer = async (route: Route) => {
  await route.fetch().catch(() => {});
  await route.abort();
};

/** Each ends by itself. */
const drops = [
  async ({ page }: Person) => {
    await page.context().setOffline(true);
    await someoneWaits();
    await page.context().setOffline(false);
  },
  async ({ page }: Person) => {
    await page.route('**/rpc/send_*', loseAnswer, { times: 2 });
    world.backend.trouble.closeSockets();
  },
  async () => {
    const mend = await world.backend.trouble.outage();
    await someoneWaits();
    await mend();
  },
];
async function restart(): Promise<void> {
  const start = await world.stopBackend();
  await someoneWaits();
  await start();
}

/** Spreads the troubles over the whole conversation. */
async function makeTrouble(): Promise<void> {
  const troubles = Array.from({ length: plan.drops }, (_, index) => {
    const drop = drops[index % drops.length]!;
    return () => {
      // Who has said nearly everything notices nothing.
      const writing = people.filter(person => countStored(person) < plan.messages - 2);
      return drop(writing[index % writing.length]!);
    };
  });
  for (let count = 1; count <= plan.restarts; count++) {
    troubles.splice(Math.floor((troubles.length * count) / (plan.restarts + 1)), 0, restart);
  }
  const total = plan.messages * people.length;
  for (const [index, cause] of troubles.entries()) {
    const due = (total * (index + 0.5)) / (troubles.length + 1);
    await expect.poll(() => stored().length, { timeout: 120_000 }).toBeGreaterThanOrEqual(due);
    await cause();
  }
}

test(
  'whatever the connection does, everybody reads the same messages in the same order, each once',
  async () => {
    await Promise.all([...people.map(write), makeTrouble()]);
    await Promise.all(people.map(person => waitForUnsent(person, 0)));

    const order = stored()
      .toSorted((one, other) => one.sequence! - other.sequence!)
      .map(message => message.body);
    const written = people.flatMap(({ name }) =>
      Array.from({ length: plan.messages }, (_, index) => `${name} ${index + 1}`),
    );
    expect(order.toSorted()).toEqual(written.toSorted());
    for (const person of people)
      await expect.poll(() => readBackTo(person, order[0]!), { timeout: 60_000 }).toEqual(order);
  },
  isFullLength ? 1_200_000 : undefined,
);
