export const communityKinds = ['text', 'radio', 'podcast'] as const;

export type CommunityKind = (typeof communityKinds)[number];

export const isCommunityKind = (value: unknown): value is CommunityKind => communityKinds.some(kind => kind === value);
