/*
 * Plays mouse pulls on a lane with one card and checks which clicks reach the card and how far the
 * lane scrolls. Each test gets a fresh lane, and `stop` takes the listeners off again.
 */
import { fireEvent } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dragToScroll } from './dragToScroll.ts';

const press = vi.fn();
let lane: HTMLElement;
let card: HTMLElement;
let stop: () => void;

beforeEach(() => {
  lane = document.body.appendChild(document.createElement('div'));
  card = lane.appendChild(document.createElement('button'));
  card.addEventListener('click', press);
  // A mock keeps the throw after a pull from moving the lane, so `scrollLeft` shows the pull
  // alone.
  Object.assign(lane, { scrollBy: vi.fn() });
  stop = dragToScroll(lane);
});
afterEach(() => {
  stop();
  lane.remove();
  vi.clearAllMocks();
});

/**
 * Positive values pull leftwards, which raises `scrollLeft`: 40 moves the pointer from 100 to 60.
 */
function pull(by: number, letGoAt = card) {
  fireEvent.pointerDown(card, { button: 0, clientX: 100, pointerType: 'mouse' });
  fireEvent.pointerMove(window, { clientX: 100 - by });
  fireEvent.pointerUp(window);
  fireEvent.click(letGoAt);
}

test('a hand that trembles presses a card, one that pulls moves the lane and opens nothing', async () => {
  pull(5);
  expect([press.mock.calls.length, lane.scrollLeft]).toEqual([1, 0]);
  pull(40);
  expect([press.mock.calls.length, lane.scrollLeft]).toEqual([1, 40]);
  pull(40, document.body);
  // Somebody goes on with the keyboard.
  await new Promise(resolve => setTimeout(resolve));
  fireEvent.click(card);
  expect(press).toHaveBeenCalledTimes(2);
});
