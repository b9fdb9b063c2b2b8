import { expect, test } from 'vitest';
import { feedOnboardingModel } from './feedOnboardingModel.ts';

const nobody = { hasAvatar: false, joinedCommunityCount: 0, followCount: 0, ownPostCount: 0 };

test.each([
  [{}, 'steps', []],
  [{ hasAvatar: true, ownPostCount: 2 }, 'steps', ['avatar', 'post']],
  [{ joinedCommunityCount: 1 }, 'hidden', []],
  [{ followCount: 1 }, 'hidden', []],
  [{ joinedCommunityCount: 3, ownPostCount: 1 }, 'hidden', ['communities', 'post']],
  [{ hasAvatar: true, joinedCommunityCount: 3, ownPostCount: 1 }, 'settled', ['avatar', 'communities', 'post']],
])('%o finds "%s" in an empty feed, having done %o', (person, kind, done) => {
  const model = feedOnboardingModel({ ...nobody, ...person });
  expect(model.kind).toBe(kind);
  expect(Object.entries(model.steps).flatMap(([step, isDone]) => (isDone ? [step] : []))).toEqual(done);
});
