import { expect, test } from 'vitest';
import { reuseKnown } from './changeRecords.ts';

test('records that are loaded again stay the same ones, wherever they stand now', () => {
  const [one, two] = [
    { id: '1', name: 'One' },
    { id: '2', name: 'Two' },
  ];
  const [first, second, third] = reuseKnown([one, two], [{ ...two }, { ...one }, { ...two, id: '3' }]);
  expect(first).toBe(two);
  expect(second).toBe(one);
  expect(third).toEqual({ id: '3', name: 'Two' });
});

test('of a long list only what has changed is looked into', () => {
  let looks = 0;
  const records = Array.from({ length: 1_000 }, (_, at) => ({
    name: 'The same',
    get id() {
      looks += 1;
      return String(at);
    },
  }));
  reuseKnown(records, records.with(500, { id: '500', name: 'Another' }));
  expect(looks).toBeLessThan(10);
});
