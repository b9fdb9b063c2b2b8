import { campaignDraft } from '#business/campaigns/campaign.ts';
import { publishedPicture } from '#business/product/pictureDelivery.ts';
import {
  currency,
  type Field,
  fitting,
  flag,
  id,
  list,
  one,
  optional,
  readable,
  record,
  text,
  type ValueOf,
  written,
} from '#core/values/replyFields.ts';

const most = 50;

/** A time in any form that can be read. It goes back as it came, so that the backend knows which state was decided on. */
export const moment = written('a moment', value => !Number.isNaN(Date.parse(value)));

/** In every lane, as one word more would otherwise close all of them. */
const statuses = [
  'open',
  'under_review',
  'in_review',
  'public',
  'quarantined',
  'submitted',
  'requires_information',
  'identity_verification_required',
  'requested',
  'review_required',
  'approved',
  'processing',
  'paid',
  'failed',
  'cancelled',
  'reversed',
] as const;

const common = {
  id,
  title: text(400),
  status: one(...statuses),
  updatedAt: moment,
  detail: optional(text(1_100)),
};

/** What each lane holds. A reply has only those that the operator may see. */
const rows = {
  /** Their titles say what was done to the person. */
  appeals: record({
    ...common,
    community: readable(text(400), null),
    /** What the person was told, and what they had written, if it is about that. */
    reason: readable(text(2_000), null),
    written: readable(text(10_000), null),
  }),
  communityQuarantine: record(common),
  campaignReviews: record({
    ...common,
    campaign: readable(
      record({
        advertiser: text(240),
        draft: campaignDraft,
        picture: optional(publishedPicture),
        stream: optional(text(500)),
      }),
      null,
    ),
  }),
  /** Their titles are who wrote them. */
  supportNotes: record(common),
  businessApplications: record({
    ...common,
    /** Nobody has read all documents yet. */
    blockedEvidence: flag,
  }),
  /** Their titles are the currency. */
  publisherPayouts: record({
    ...common,
    title: currency,
    amountMinor: written('an amount', value => /^[1-9]\d{0,18}$/.test(value)),
  }),
};
export type LaneName = keyof typeof rows;
export type LaneRow<Lane extends LaneName = LaneName> = ValueOf<(typeof rows)[Lane]>;
export type Lanes = { readonly [Lane in LaneName]: readonly LaneRow<Lane>[] | null };

/** An operator who decides about a row has to mean just one. */
const lane = <Row extends { readonly id: string }>(row: Field<Row>): Field<readonly Row[] | null> =>
  optional(fitting(list(row, most), 'each row once', all => new Set(all.map(({ id }) => id)).size === all.length));

export const lanesReply = record({
  expiresAt: moment,
  lanes: record({
    appeals: lane(rows.appeals),
    communityQuarantine: lane(rows.communityQuarantine),
    campaignReviews: lane(rows.campaignReviews),
    supportNotes: lane(rows.supportNotes),
    businessApplications: lane(rows.businessApplications),
    publisherPayouts: lane(rows.publisherPayouts),
  }),
});

export type LaneDecision =
  | 'under_review'
  | 'in_review'
  | 'accepted'
  | 'denied'
  | 'quarantine'
  | 'release'
  | 'dismissed'
  | 'hide'
  | 'approved'
  | 'requires_changes'
  | 'rejected';

interface Decidable {
  readonly status: string;
  readonly blockedEvidence?: boolean;
}

/** What an operator can make of a row as it is. */
export function allowedReviewQueueDecisions(
  lane: LaneName,
  { status, blockedEvidence }: Decidable,
): readonly LaneDecision[] {
  switch (lane) {
    case 'appeals':
      return [...(status === 'open' ? (['under_review'] as const) : []), 'denied', 'accepted'];
    case 'communityQuarantine':
      return [status === 'quarantined' ? 'release' : 'quarantine'];
    case 'supportNotes':
      return ['dismissed', 'hide'];
    case 'campaignReviews':
      return ['rejected', 'requires_changes', ...(status === 'submitted' ? (['in_review'] as const) : []), 'approved'];
    case 'businessApplications':
      if (status === 'requires_information') return [];
      return [
        'rejected',
        ...(status === 'under_review' ? [] : (['under_review'] as const)),
        ...(blockedEvidence ? [] : (['approved'] as const)),
      ];
    default:
      return [];
  }
}
