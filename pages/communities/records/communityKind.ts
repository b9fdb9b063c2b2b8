import { isOneOf } from '#contract/exchanges/reader.ts';

export const communityKinds = ['text', 'radio', 'podcast'] as const;

export type CommunityKind = (typeof communityKinds)[number];

export const isCommunityKind = isOneOf(...communityKinds);
