import { expect, test } from 'vitest';
import { feedOnboardingModel } from './feedOnboardingModel.ts';

test.each([
  [{ hasAvatar: false, joinedCommunityCount: 0, ownPostCount: 0 }, []],
  [{ hasAvatar: true, joinedCommunityCount: 2, ownPostCount: 0 }, ['avatar']],
  [{ hasAvatar: true, joinedCommunityCount: 3, ownPostCount: 1 }, ['avatar', 'communities', 'post']],
  [{ hasAvatar: false, joinedCommunityCount: 10, ownPostCount: 0 }, undefined],
])('%o has done %o', (person, done) => {
  const steps = feedOnboardingModel(person);
  expect(steps && Object.entries(steps).flatMap(([step, isDone]) => (isDone ? [step] : []))).toEqual(done);
});
