import { expect, test } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import type { ReportedCase } from './caseRecords.ts';
import { readWaitingCases } from './readWaitingCases.ts';

test('all that waits is counted, and the oldest comes first however many came after it', async () => {
  const pages = [['third', 'second'], ['first']];
  const getQueue = async ({ status }: { status: unknown }, cursor: string | null) => {
    const at = Number(cursor);
    const items = pages[at]!.map((reportId, place) => {
      return { reportId, createdAt: `2026-03-0${3 - at * 2 - place}T09:00:00.000Z` } as ReportedCase;
    });
    const nextCursor = status === 'open' && at === 0 ? '1' : null;
    return { ok: true, data: { data: { items: status === 'open' ? items : [], nextCursor }, until: 0 } } as const;
  };
  const { count, first } = dataOf(await readWaitingCases({ getQueue }, ({ reportId }) => reportId)).data;
  expect([count, ...first.map(({ title }) => title)]).toEqual([3, 'first', 'second', 'third']);
});
