import { expect, test, vi } from 'vitest';
import { createWheelSteps } from './viewerInput.ts';

test.each([
  ['many small events of one gesture step once', [0, 16, 120, 400, 690], { deltaY: 30 }, [1]],
  ['two notches with a rest between them step twice', [0, 400], { deltaY: -100 }, [-1, -1]],
  ['a finger that hardly moves steps nowhere', [0, 400], { deltaY: 3 }, []],
  ['lines count however few they are', [0], { deltaY: 3, deltaMode: 1 }, [1]],
  ['who scrolls sideways stays', [0, 400], { deltaX: 80, deltaY: 40 }, []],
  ['who zooms stays', [0], { deltaY: 100, ctrlKey: true }, []],
])('%s', (_, times, event, expected) => {
  const clock = vi.fn<() => number>();
  const read = createWheelSteps(clock);
  const steps = times.map(time => {
    clock.mockReturnValue(time);
    return read({ deltaX: 0, deltaMode: 0, ctrlKey: false, preventDefault() {}, ...event } as WheelEvent);
  });
  expect(steps.filter(step => step !== undefined)).toEqual(expected);
});
