interface Newcomer {
  readonly hasAvatar: boolean;
  readonly joinedCommunityCount: number;
  readonly ownPostCount: number;
}

export type FirstStep = 'avatar' | 'communities' | 'post';

/** What somebody new has done already. Undefined for people who have been here for longer: they know the way. */
export function feedOnboardingModel(person: Newcomer): Readonly<Record<FirstStep, boolean>> | undefined {
  const { hasAvatar, joinedCommunityCount, ownPostCount } = person;
  if (joinedCommunityCount > 1) return undefined;
  return { avatar: hasAvatar, communities: joinedCommunityCount === 1, post: ownPostCount > 0 };
}
