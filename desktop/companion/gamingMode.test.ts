/*
 * Runs the gaming mode against a set of visible window keys in place of real windows. Showing,
 * hiding and opening change the set, and closing also calls `gaming.end()`, as the window manager
 * does when the overlay closes. The tests then compare which windows are left to be seen.
 */
import { beforeEach, expect, test } from 'vitest';
import type { CompanionWindow } from './companionWindows.ts';
import { createGamingMode } from './gamingMode.ts';

let visible: Set<string>;
let isMainVisible: boolean;
/** How many were still to be seen when the overlay had gone. */
let left: number | undefined;
let gaming: ReturnType<typeof createGamingMode>;

/** Closes as the real one does: whoever follows it hears of it. */
const windowOf = (key: string) => ({
  isVisible: () => visible.has(key),
  show: () => visible.add(key),
  hide: () => visible.delete(key),
  close() {
    visible.delete(key);
    // Only the first close in a test counts. With 1, the home window was back before the overlay
    // went.
    left ??= visible.size;
    // When the mode itself closes the overlay, `begunBy` is already null, so this call neither
    // dismisses the game nor closes anything again.
    gaming.end();
  },
});

beforeEach(() => {
  visible = new Set(['companion:home']);
  isMainVisible = false;
  left = undefined;
  gaming = createGamingMode(
    {
      get: key => ({ window: windowOf(key) }) as unknown as CompanionWindow,
      openWindow({ type }: { type: string }) {
        visible.add(`companion:${type}`);
        return { key: `companion:${type}`, created: true };
      },
    } as Parameters<typeof createGamingMode>[0],
    () => isMainVisible,
  );
});

const closeOverlay = () => windowOf('companion:gaming').close();
const shown = () => [...visible];

test('the overlay comes and goes with the game, in place of the home window', () => {
  gaming.followGame(true);
  expect(shown()).toEqual(['companion:gaming']);
  gaming.followGame(false);
  expect(shown()).toEqual(['companion:home']);
  // The application would end with its last visible window.
  expect(left).toBe(1);
  gaming.followGame(true);
  isMainVisible = true;
  gaming.followGame(false);
  expect(shown()).toEqual([]);
});

test('an overlay that the person closed stays away until the game is started again', () => {
  gaming.followGame(true);
  closeOverlay();
  // The detector repeats itself while the game runs; only a `false` in between lifts the
  // dismissal.
  gaming.followGame(true);
  expect(shown()).toEqual(['companion:home']);
  gaming.followGame(false);
  gaming.followGame(true);
  expect(shown()).toEqual(['companion:gaming']);
});

test('an overlay that the person opened outlives the game', () => {
  gaming.enter();
  gaming.followGame(true);
  gaming.followGame(false);
  expect(shown()).toEqual(['companion:gaming']);
});
