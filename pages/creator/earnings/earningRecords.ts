import { id, list, optional, record, text, wholeNumber } from '#core/values/replyFields.ts';
import { currency } from '../gifts/giftRecords.ts';

const word = text(60);
const count = wholeNumber();

export const contentUses = [
  'PROMOTIONAL_USAGE',
  'ADVERTISING_USAGE',
  'CLIP_CREATION',
  'THIRD_PARTY_DISTRIBUTION',
  'CROSS_PLATFORM_DISTRIBUTION',
] as const;

/** How far a creator is with what a payout takes. The states are the backend's words. */
const payout = record({ kycState: word, taxState: word, destinationState: word });
export type Payout = ReturnType<typeof payout>;

/** How a creator's earnings stand. What the backend leaves out is not for this person. */
export const earnings = record({
  identity: record({ creatorId: id }),
  revenue: optional(
    record({
      /** Never added up. In the smallest unit of each. */
      revenueByCurrency: list(
        record({ currency, pendingMinor: wholeNumber(-1e15), availableMinor: wholeNumber(-1e15), paidMinor: count }),
        50,
      ),
    }),
  ),
  subscriptions: optional(record({ activeSubscriberCount: optional(count) })),
  /** `GRANTED`, or anything else for what nobody may do. */
  rights: optional(record(Object.fromEntries(contentUses.map(use => [use, optional(word)])))),
  payout: optional(payout),
  sponsoredLive: optional(record({ agreementIds: list(id, 50) })),
});
export type Earnings = ReturnType<typeof earnings>;

/** Ways to earn something that open later, and whether something is wrong with the account. */
export const fanFunding = record({ supportState: word });
export const affiliate = record({ activeLinks: count, touchCount: count });
export const attribution = record({ touchCount: count, conversionCount: count });
export const standing = record({ riskState: word });

/** What a business offers for a stream about it. */
export const sponsorOffer = record({
  agreementStatus: word,
  reasons: list(word, 20),
  businessName: text(200),
  subject: text(300),
});
export type SponsorOffer = ReturnType<typeof sponsorOffer>;
