import { expect, test } from 'vitest';
import { createCaseProgress } from './caseProgress.ts';

const seen = {
  reportId: 'report',
  productId: 'lamp',
  status: 'triaged',
  caseVersion: '9007199254740993',
  intakeCount: 3,
  latestIntakeAt: '2026-05-01T10:00:00.000002Z',
} as const;
const closed = { ...seen, status: 'resolved', caseVersion: '9007199254740994' } as const;
type State = Parameters<ReturnType<typeof createCaseProgress>>[0][number];

test.each<[what: string, last: State, next: Partial<State>, counts: boolean]>([
  ['the same once more', seen, {}, true],
  ['a decision', seen, closed, true],
  ['one more report', seen, { intakeCount: 4, latestIntakeAt: '2026-05-02T10:00:00Z' }, true],
  ['a report about what is decided', closed, { intakeCount: 4, latestIntakeAt: '2026-05-02T10:00:00Z' }, true],
  ['an earlier version', seen, { caseVersion: '9007199254740992' }, false],
  ['another state of the same version', seen, { status: 'open' }, false],
  ['fewer reports', seen, { intakeCount: 2 }, false],
  ['as many reports, the last at another time', seen, { latestIntakeAt: '2026-05-01T10:00:00.000001Z' }, false],
  ['what was decided is open again', closed, { status: 'open', caseVersion: '9007199254740995' }, false],
  ['another product', seen, { productId: 'cable' }, false],
])('%s', (_, last, next, counts) => {
  const take = createCaseProgress();
  take([last]);
  const states = [
    { ...last, reportId: 'other' },
    { ...last, ...next },
  ];
  expect(take(states)).toBe(counts);
  expect(take(states)).toBe(true);
});
