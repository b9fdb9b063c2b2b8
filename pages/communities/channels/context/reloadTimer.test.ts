import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createReloadTimer } from './reloadTimer.ts';

const second = 1_000;
let reloads: number[] = [];
let timer: ReturnType<typeof createReloadTimer>;

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  reloads = [];
  timer = createReloadTimer(() => reloads.push(Date.now() / second));
});
afterEach(() => {
  timer.stop();
  vi.useRealTimers();
});
const wait = (seconds: number) => vi.advanceTimersByTime(seconds * second);

test('ten changes within a second cost one reload', () => {
  for (let count = 0; count < 10; count++) {
    timer.request('change');
    wait(0.1);
  }
  wait(5);
  expect(reloads).toEqual([1]);
});

test('coming back to the window reloads at most every 30 seconds', () => {
  wait(10);
  timer.request('focus');
  wait(21);
  timer.request('focus');
  wait(1);
  expect(reloads).toEqual([31]);
});

test('after repeated errors it waits longer, until the connection stands again', () => {
  for (const pause of [5, 10, 20, 40, 80, 80]) {
    timer.request('error');
    wait(pause);
  }
  timer.noteConnected();
  timer.request('error');
  wait(5);
  expect(reloads).toEqual([5, 15, 35, 75, 155, 235, 240]);
});

test('a look now and then waits for no earlier error', () => {
  for (const pause of [5, 10, 20, 40]) {
    timer.request('error');
    wait(pause);
  }
  timer.request('error');
  wait(1);
  timer.request('interval');
  wait(90);
  expect(reloads.slice(4)).toEqual([76]);
});

test('stopped, it forgets what was asked and hears no more', () => {
  timer.request('change');
  timer.stop();
  timer.request('interval');
  wait(90);
  expect(reloads).toEqual([]);
});
