import { expect, test } from 'vitest';
import { computeVerticalCrop, cropPositionAt } from './crop.ts';
import { beginTrim, isValidTrim, keyedTime, moveHandle, moveWindow, type Trim } from './trim.ts';

const minutes = (count: number) => count * 60_000;
const long = beginTrim(minutes(10));
const selection = ({ startMs, endMs }: Trim) => [startMs, endMs];

test.each([
  ['nothing can be cut from less than five seconds', beginTrim(4900), [0, 4900], false],
  ['five seconds are a clip', beginTrim(5000), [0, 5000], true],
  ['a recording of unknown length has no clip', beginTrim(Number.NaN), [0, 0], false],
  ['a clip has no more than ninety seconds', moveHandle(long, 'endMs', minutes(5)), [0, 90_000], true],
  ['and no fewer than five', moveHandle(long, 'startMs', 29_000), [25_000, 30_000], true],
  ['a long recording is wandered through with the selection', moveWindow(long, minutes(5)), [360_000, 390_000], true],
  ['up to its end', moveWindow(moveHandle(long, 'endMs', 90_000), minutes(20)), [480_000, 570_000], true],
])('%s', (_, trim, expected, isValid) => {
  expect(selection(trim)).toEqual(expected);
  expect(isValidTrim(trim, [])).toBe(isValid);
});

test('the window follows a handle that leaves it, and the playhead stays at the handle', () => {
  const start = moveWindow(long, minutes(5));
  const back = moveHandle(start, 'startMs', 299_000);
  expect(back).toMatchObject({ startMs: 300_000, windowStart: 300_000, playhead: 300_000 });
  const narrow = { ...long, startMs: 170_000, endMs: 178_000 };
  expect(moveHandle(narrow, 'endMs', 200_000)).toMatchObject({
    endMs: 200_000,
    windowStart: 20_000,
    playhead: 200_000,
  });
});

test.each([
  ['startMs', 'ArrowRight', true, 5000],
  ['startMs', 'End', false, 25_000],
  ['endMs', 'End', false, 90_000],
  ['endMs', 'Home', false, 5000],
  ['endMs', 'ArrowDown', false, 29_000],
  ['endMs', 'a', false, undefined],
] as const)('%s goes with %s (shifted: %s) to %s', (handle, key, isShifted, to) => {
  expect(keyedTime(long, handle, key, isShifted)).toBe(to);
});

test('what is left out may touch a clip but not reach into it', () => {
  expect(isValidTrim(long, [{ startMs: 30_000, endMs: 40_000 }])).toBe(true);
  expect(isValidTrim(long, [{ startMs: 29_999, endMs: 40_000 }])).toBe(false);
});

test('a standing clip shows a part of a lying picture, and all of a standing one', () => {
  const wide = computeVerticalCrop(16 / 9, 0.5);
  expect(wide).toEqual({ x: 175 / 512, y: 0, width: 81 / 256, height: 1 });
  expect(computeVerticalCrop(9 / 16, 0.9)).toMatchObject({ width: 1, height: 1 });
  const frame = { left: 100, top: 0, width: 512, height: 288 };
  expect(cropPositionAt(wide, frame, { clientX: 100 + 256, clientY: 10 })).toBeCloseTo(0.5);
  const tall = computeVerticalCrop(0.25, 0);
  expect(cropPositionAt(tall, { ...frame, height: 400 }, { clientX: 0, clientY: 200 })).toBeCloseTo(0.5);
});
