import { afterEach, expect, test } from 'vitest';
import { serverClock } from '../serverClock.ts';
import { tellOfAnswers } from './tellOfAnswers.ts';

const hour = 3_600_000;
const written = (ahead: number) => new Date(Date.now() + ahead).toUTCString();
const distance = () => Math.round((serverClock.now() - Date.now()) / hour);
afterEach(() => serverClock.hear(written(0)));

test('a clock that was set back is found out by the next answer, and not by what a cache has kept', async () => {
  const ask = (method: string, ahead: number) =>
    tellOfAnswers(async () => new Response('', { headers: { date: written(ahead) } }))('/', { method });
  await ask('GET', -hour);
  expect(distance()).toBeCloseTo(0);
  await ask('POST', 2 * hour);
  expect(distance()).toBe(2);
});
