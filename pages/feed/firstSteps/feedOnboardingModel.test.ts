import { expect, test } from 'vitest';
import { feedOnboardingModel } from './feedOnboardingModel.ts';

test.each([
  [{ hasAvatar: false, joinedCommunityCount: 0, ownPostCount: 0 }, []],
  [{ hasAvatar: false, joinedCommunityCount: 1, ownPostCount: 0 }, ['communities']],
  [{ hasAvatar: true, joinedCommunityCount: 1, ownPostCount: 1 }, ['avatar', 'communities', 'post']],
  [{ hasAvatar: false, joinedCommunityCount: 2, ownPostCount: 0 }, undefined],
])('%o has done %o', (person, done) => {
  const steps = feedOnboardingModel(person);
  expect(steps && Object.entries(steps).flatMap(([step, isDone]) => (isDone ? [step] : []))).toEqual(done);
});
