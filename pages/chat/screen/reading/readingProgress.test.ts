import { expect, test } from 'vitest';
import { followReading, type ReadingProgress } from '../../list/readingProgress.ts';

type Step = readonly [newest: string, isReading: boolean];

test.each<[string, string | undefined, readonly Step[], string | undefined]>([
  [
    'what was unread keeps its mark while one reads on',
    'a',
    [
      ['c', true],
      ['d', true],
    ],
    'a',
  ],
  [
    'what comes while one reads gets none',
    'a',
    [
      ['a', true],
      ['b', true],
      ['c', true],
    ],
    'c',
  ],
  [
    'what comes unseen is marked where the reading ended',
    'a',
    [
      ['a', true],
      ['b', true],
      ['c', false],
    ],
    'b',
  ],
  [
    'of two that come unseen the first is marked',
    'a',
    [
      ['a', true],
      ['b', false],
      ['c', false],
    ],
    'a',
  ],
  [
    'and stays marked for whoever comes back',
    'a',
    [
      ['a', true],
      ['b', false],
      ['b', true],
      ['c', true],
    ],
    'a',
  ],
  [
    'a channel that was never read has no mark',
    undefined,
    [
      ['b', false],
      ['b', true],
    ],
    undefined,
  ],
])('%s', (_, lastRead, steps, mark) => {
  const opened: ReadingProgress = { newest: undefined, lastRead, mark: lastRead };
  const progress = steps.reduce((before, [newest, isReading]) => followReading(before, newest, isReading), opened);
  expect(progress.mark).toBe(mark);
});
