import { expect, test } from 'vitest';
import { noticeKinds } from '#notifications/inbox/noticeKinds.ts';
import { joinFeatures } from '#shell/kernel/featureSet.ts';
import { features } from './features.ts';

test('what happened belongs to one kind of notice, whichever feature comes first', () => {
  const beginnings = joinFeatures(features)
    .entriesOf(noticeKinds)
    .flatMap(({ begins }) => begins);
  expect(beginnings).toContain('price-dropped:');
  const claims = beginnings.map(source => beginnings.filter(beginning => source.startsWith(beginning)));
  expect(claims.filter(({ length }) => length > 1)).toEqual([]);
});
