import { expect, test } from 'vitest';
import { sampleRadioSession } from '../../catalogue/sampleRadioSession.ts';
import { listPlanned } from './station.ts';

test('what nobody has taken on the air comes to no listener any more, while hosts still find it', () => {
  const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
  const all = [24, -1, -24].map(hours =>
    sampleRadioSession({ id: `${hours}`, status: 'scheduled', startsAt: inHours(hours) }),
  );
  expect(listPlanned(all).map(({ id }) => id)).toEqual(['-1', '24']);
  expect(listPlanned(all, true)).toHaveLength(3);
});
