/*
 * Checks the placement arithmetic against a mocked `screen`, so each expected number can be worked
 * out by hand. Before each test the work area is 1920 × 1040 with its corner at 0, 0, and a test
 * that needs a lower screen calls `show` again. The size limits and the dock's minimum size are
 * checked here too, because the places depend on them.
 */
import { screen } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { companionKinds } from './companionKinds.ts';
import {
  belowOthers,
  dockBoundsForEdge,
  gamingBounds,
  homeBounds,
  notificationBounds,
  snapToEdges,
} from './companionPlaces.ts';
import { companionWindowLimits } from './companionWindowLimits.ts';

const show = (width: number, height: number) => {
  const display = { id: 1, workArea: { x: 0, y: 0, width, height } };
  for (const member of ['getDisplayMatching', 'getPrimaryDisplay', 'getDisplayNearestPoint'] as const)
    vi.spyOn(screen, member).mockReturnValue(display as never);
  vi.spyOn(screen, 'getCursorScreenPoint').mockReturnValue({ x: 0, y: 0 });
};
const bounds = (x: number, y: number, width: number, height: number) => ({ x, y, width, height });

beforeEach(() => show(1920, 1040));
afterEach(() => vi.restoreAllMocks());

// A third of 1280 is 426.67 and is rounded down, so a wish for 480 shrinks to 426. The lowest
// height is the larger of half the screen and the wish: 520 against 500 in the first row.
test.each([
  [1920, 1040, 380, 500, [380, 640, 520, 1040]],
  [1280, 680, 480, 320, [426, 426, 340, 680]],
  [1280, 680, 340, 560, [340, 426, 560, 680]],
])('on %i × %i, a window of at least %i × %i is held to %j', (width, height, least, lowest, limits) => {
  const { minWidth, maxWidth, minHeight, maxHeight } = companionWindowLimits({ width, height }, least, lowest);
  expect([minWidth, maxWidth, minHeight, maxHeight]).toEqual(limits);
});

// For the rail at the right, x is 1920 - 56 - 8 = 1856 and y is (1040 - 520) / 2 = 260.
test.each([
  ['right', 'rail', bounds(1856, 260, 56, 520)],
  ['left', 'collapsed', bounds(8, 260, 12, 520)],
  ['bottom', 'expanded', bounds(820, 948, 280, 84)],
  ['top', 'collapsed', bounds(820, 8, 280, 12)],
] as const)('a dock at the %s, %s', (edge, layout, place) => {
  expect(dockBoundsForEdge(edge, layout)).toEqual(place);
  // A minimum above one of these places would keep the dock from getting that thin.
  const { minWidth, minHeight } = companionKinds.dock;
  expect([place.width >= minWidth, place.height >= minHeight]).toEqual([true, true]);
});

// In the last row the left side is 27 from its edge and the right side, at 1907, is 13 from its
// own. The right one wins: 1920 - 1880 - 8 = 32.
test.each([
  ['near the left edge', bounds(20, 300, 400, 500), bounds(8, 300, 400, 500)],
  ['away from it', bounds(40, 300, 400, 500), bounds(40, 300, 400, 500)],
  ['near both', bounds(27, 300, 1880, 500), bounds(32, 300, 1880, 500)],
])('a window that is let go %s', (_, from, to) => {
  expect(snapToEdges(from)).toEqual(to);
});

test('the home window fits a low screen', () => {
  show(1280, 500);
  expect(homeBounds()).toEqual(bounds(924, 8, 340, 476));
});

test('cards stand below what is above a game, and below each other', () => {
  // The gaming window covers y 16 to 316, so a card that would start at 18 moves to 316, and the
  // next one to 316 + 168 = 484.
  const first = belowOthers(notificationBounds(), [gamingBounds()]);
  expect(first).toEqual(bounds(1522, 316, 380, 168));
  expect(belowOthers(notificationBounds(), [first, gamingBounds()]).y).toBe(484);
});
