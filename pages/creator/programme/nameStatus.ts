/*
 * Sorts the many statuses into a few groups that the pages have texts for. A status that isn't
 * listed becomes 'unknown', which findStage treats as 'new'.
 */
import { keysOf } from '#core/values/keysOf.ts';

/**
 * The first group that holds a status wins, so each status belongs in one group only.
 */
const groups = {
  draft: ['draft'],
  approved: ['active', 'approved'],
  review: [
    'submitted',
    'pending',
    'under_review',
    'in_review',
    'negotiating',
    'contract_review',
    'accepted_pending_activation',
  ],
  action: [
    'requires_information',
    'needs_more_info',
    'identity_verification_required',
    'information_requested',
    'offer_sent',
    'additional_information_required',
    'terms_agreed',
    'identity_verification',
    'awaiting_acceptance',
  ],
  closed: ['rejected', 'withdrawn', 'revoked', 'suspended', 'expired'],
} as const;

/** What a status means to the person. */
export function nameStatus(status: string): keyof typeof groups | 'unknown' {
  const names = keysOf(groups);
  // The constant lists accept only their own words in includes, so they are widened to take any
  // string.
  return names.find(name => (groups[name] as readonly string[]).includes(status)) ?? 'unknown';
}
