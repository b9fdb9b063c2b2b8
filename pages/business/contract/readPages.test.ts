import { expect, test } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { readPages } from './readPages.ts';

test('a list that changes while it is read is read again from its beginning', async () => {
  let isMoved = false;
  const answer = await readPages(2, async cursor => {
    const page = isMoved ? 'new' : 'old';
    if (cursor === 'old') {
      isMoved = true;
      return failure('INVALID_CURSOR');
    }
    return { ok: true, data: { data: { words: `${page} ${cursor}`, nextCursor: page }, until: 1 } };
  });
  expect(answer).toMatchObject({ data: { data: { pages: [{ words: 'new null' }, { words: 'new new' }] } } });
});
