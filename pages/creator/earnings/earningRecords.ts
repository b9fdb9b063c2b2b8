import { readableList } from '#core/backend/forgivingFields.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type Field, id, readable, record, text, wholeNumber } from '#core/values/replyFields.ts';
import { currency } from '../gifts/giftRecords.ts';

const word = readable(text(60), '');
const count = readable(wholeNumber(), 0);
/** Corrections may leave less than nothing. Null for what can't be said. */
const amount = readable(wholeNumber(-1e15), null);

export const contentUses = [
  'PROMOTIONAL_USAGE',
  'ADVERTISING_USAGE',
  'CLIP_CREATION',
  'THIRD_PARTY_DISTRIBUTION',
  'CROSS_PLATFORM_DISTRIBUTION',
] as const;

/** Null for a piece that isn't for this person, or can't be read: the others stay. */
const piece = <Value>(read: Field<Value>): Field<Value | null> =>
  readable((value, path) => {
    const { state = 'AVAILABLE' } = isRecord(value) ? value : {};
    return state === 'AVAILABLE' ? read(value, path) : null;
  }, null);

/** What a payout takes, and what stands in its way. The states and reasons are the backend's words. */
export const payout = record({
  eligibilityState: word,
  /** What could be paid out, in the smallest unit of each currency. */
  currencies: readableList(record({ currency, eligibleMinor: wholeNumber(1) })),
  kycState: word,
  taxState: word,
  destinationState: word,
  reasons: readableList(text(60)),
});
export type Payout = ReturnType<typeof payout>;

const total = record({
  currency,
  pendingMinor: amount,
  availableMinor: amount,
  paidMinor: amount,
  refundedOrReversedMinor: amount,
});

/** How a creator's earnings stand. */
export const earnings = record({
  /** Never added up. In the smallest unit of each. */
  revenue: piece(record({ revenueByCurrency: readableList(total) })),
  subscriptions: piece(record({ activeSubscriberCount: count })),
  /** `GRANTED`, or anything else for what nobody may do. */
  rights: piece(record(Object.fromEntries(contentUses.map(use => [use, word])))),
  sponsoredLive: piece(record({ agreementIds: readableList(id) })),
});
export type Earnings = ReturnType<typeof earnings>;

/** What else the person may do with their channel by what they pay for themselves. */
export const entitlements = record({
  decisions: readableList(record({ status: word, allowed: (value: unknown) => value !== false })),
});

/** Ways to earn something that open later, and whether something is wrong with the account. */
export const fanFunding = record({ supportState: word });
export const affiliate = record({ activeLinks: count, touchCount: count });
export const attribution = record({ touchCount: count, conversionCount: count });
/** Under one of the two names. */
export const standing = record({ riskState: word, decision: word });

/** What a business offers for a stream about it. Not all backends name it. */
export const sponsorOffer = record({
  agreementStatus: text(60),
  reasons: readableList(text(60)),
  businessName: readable(text(200), ''),
  subject: readable(text(300), ''),
});
export type SponsorOffer = ReturnType<typeof sponsorOffer>;
