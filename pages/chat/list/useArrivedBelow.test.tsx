import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useArrivedBelow } from './useArrivedBelow.ts';

test('only what arrives while somebody reads further up is counted, until they are back', () => {
  const { result } = renderHook(useArrivedBelow);
  const after = (step: () => void) => {
    act(step);
    return result.current.arrived;
  };
  const { add, follow } = result.current;
  expect(after(() => add(1))).toBe(0);
  follow(false);
  expect([after(() => add(2)), after(() => add(1)), after(() => follow(true))]).toEqual([2, 3, 0]);
});
