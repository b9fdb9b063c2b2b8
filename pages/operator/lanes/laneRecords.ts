import { campaignDraft } from '#business/campaigns/campaign.ts';
import { publishedPicture } from '#business/product/pictureDelivery.ts';
import {
  field,
  flag,
  id,
  instant,
  list,
  one,
  optional,
  record,
  text,
  type ValueOf,
  written,
} from '#core/values/replyFields.ts';

const most = 50;
const common = { id, title: text(400), updatedAt: instant, detail: optional(text(1_100)) };

/** What each lane holds. A reply has only those that the operator may see. */
const rows = {
  /** Their titles say what was done to the person. */
  appeals: record({
    ...common,
    status: one('open', 'under_review'),
    community: optional(text(400)),
    /** What the person was told, and what they had written, if it is about that. */
    reason: optional(text(2_000)),
    written: optional(text(10_000)),
  }),
  communityQuarantine: record({ ...common, status: one('public', 'quarantined') }),
  campaignReviews: record({
    ...common,
    status: one('submitted', 'in_review'),
    campaign: optional(
      record({
        advertiser: text(240),
        draft: campaignDraft,
        picture: optional(publishedPicture),
        stream: optional(text(500)),
      }),
    ),
  }),
  /** Their titles are who wrote them. */
  supportNotes: record({ ...common, status: one('open') }),
  businessApplications: record({
    ...common,
    status: one('submitted', 'under_review', 'requires_information', 'identity_verification_required'),
    /** Nobody has read all documents yet. */
    blockedEvidence: flag,
  }),
  /** Their titles are the currency. */
  publisherPayouts: record({
    ...common,
    title: written('a currency', value => /^[A-Z]{3}$/.test(value)),
    status: one('requested', 'review_required', 'approved', 'processing', 'paid', 'failed', 'cancelled', 'reversed'),
    amountMinor: written('an amount', value => /^[1-9]\d{0,18}$/.test(value)),
  }),
};
export type LaneName = keyof typeof rows;
export type LaneRow<Lane extends LaneName = LaneName> = ValueOf<(typeof rows)[Lane]>;
export type Lanes = { readonly [Lane in LaneName]: readonly LaneRow<Lane>[] | null };

export const lanesReply = record({
  expiresAt: instant,
  lanes: record({
    appeals: optional(list(rows.appeals, most)),
    communityQuarantine: optional(list(rows.communityQuarantine, most)),
    campaignReviews: optional(list(rows.campaignReviews, most)),
    supportNotes: optional(list(rows.supportNotes, most)),
    businessApplications: optional(list(rows.businessApplications, most)),
    publisherPayouts: optional(list(rows.publisherPayouts, most)),
  }),
});

/** How the backend says that a decision is recorded. */
export const recorded = field('true', value => value === true);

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
export function decisionsFor(lane: LaneName, { status, blockedEvidence }: Decidable): readonly LaneDecision[] {
  const begin = status === 'under_review' ? [] : (['under_review'] as const);
  switch (lane) {
    case 'appeals':
      return [...begin, 'denied', 'accepted'];
    case 'communityQuarantine':
      return [status === 'quarantined' ? 'release' : 'quarantine'];
    case 'supportNotes':
      return ['dismissed', 'hide'];
    case 'campaignReviews':
      return ['rejected', 'requires_changes', ...(status === 'submitted' ? (['in_review'] as const) : []), 'approved'];
    case 'businessApplications':
      if (status === 'requires_information') return [];
      return ['rejected', ...begin, ...(blockedEvidence ? [] : (['approved'] as const))];
    default:
      return [];
  }
}
