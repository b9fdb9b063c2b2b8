import { expect, test } from 'vitest';
import { axisSteps } from './axisSteps.ts';

test.each([
  [96, [0, 50, 100]],
  [100, [0, 50, 100]],
  [101, [0, 100, 200]],
  [3, [0, 2, 4]],
  [0.4, [0, 0.2, 0.4]],
  [0, [0, 1, 2]],
])('an axis up to %d', (largest, steps) => {
  expect(axisSteps(largest)).toEqual(steps);
});
