interface Newcomer {
  readonly hasAvatar: boolean;
  readonly joinedCommunityCount: number;
  readonly followCount: number;
  readonly ownPostCount: number;
}

type FirstStep = 'avatar' | 'communities' | 'post';

/**
 * What to show in place of an empty feed: the first steps to whoever knows nobody yet, and to whoever has taken all of
 * them only that nothing is new.
 */
export function feedOnboardingModel({ hasAvatar, joinedCommunityCount, followCount, ownPostCount }: Newcomer) {
  const steps: Readonly<Record<FirstStep, boolean>> = {
    avatar: hasAvatar,
    communities: joinedCommunityCount >= 3,
    post: ownPostCount > 0,
  };
  const isSettled = Object.values(steps).every(Boolean);
  const isNew = !joinedCommunityCount && !followCount;
  return { kind: isSettled ? 'settled' : isNew ? 'steps' : 'hidden', steps } as const;
}
