import type { PublisherKind } from '../liveNowRecords.ts';

/** A badge may say more than whose it is, as in "verified_creator". Null for whoever has none. */
export const readPublisherKind = (badgeType: string | null | undefined): PublisherKind | null =>
  badgeType ? (badgeType.includes('creator') ? 'creator' : 'publisher') : null;
