import {
  digest,
  type Field,
  flag,
  id,
  instant,
  list,
  one,
  optional,
  type RecordOf,
  record,
  text,
  type ValueOf,
  wholeNumber,
} from '#core/values/replyFields.ts';

export const programPermissions = [
  'programs.review',
  'programs.negotiate',
  'programs.verify_social',
  'programs.approve_contract',
] as const;
export type ProgramPermission = (typeof programPermissions)[number];

export const programStatuses = [
  'draft',
  'submitted',
  'under_review',
  'additional_information_required',
  'negotiating',
  'terms_agreed',
  'identity_verification',
  'contract_review',
  'awaiting_acceptance',
  'accepted_pending_activation',
  'rejected',
  'withdrawn',
] as const;

/** What an applicant can be asked to tell anew. */
export const askableFields = ['displayName', 'introduction', 'socialProfiles'] as const;
export type AskableField = (typeof askableFields)[number];

export const PROGRAM_CURRENCIES = ['TRY', 'USD', 'EUR', 'GBP'] as const;
export const units = ['post', 'story', 'video', 'hour', 'bundle', 'other'] as const;

export const longText = text(1_048_576);

const terms = {
  price: record({ amountMinor: wholeNumber(), currency: one(...PROGRAM_CURRENCIES) }),
  scope: longText,
  unit: one(...units),
  quantity: wholeNumber(1),
  servicePeriod: record({ startAt: instant, endAt: instant }),
  pricingDescription: longText,
};
export const economics = record(terms);
export type Economics = RecordOf<typeof terms>;

export const socialProfile = record({
  platform: one('instagram', 'youtube', 'tiktok', 'twitch', 'x'),
  handle: longText,
  canonicalUrl: longText,
});

export const applicationFields = {
  id,
  programKind: one('partner', 'ambassador', 'advertiser'),
  status: one(...programStatuses),
  revision: wholeNumber(1),
  updatedAt: instant,
  originalSubmissionSnapshotId: optional(id),
  currentSnapshotId: optional(id),
  content: record({
    displayName: optional(longText),
    introduction: optional(longText),
    socialProfiles: optional(list(socialProfile, 20)),
  }),
  firstOffer: optional(economics),
  informationRequest: optional(record({ requestedFields: list(one(...askableFields), 3), publicReason: longText })),
};
/** Somebody who would like to work with the service. */
export type ProgramApplication = RecordOf<typeof applicationFields>;
export const application: Field<ProgramApplication> = record(applicationFields);

const reviewFields = {
  application,
  reviewEvents: list(
    record({
      id,
      eventType: longText,
      internalNote: optional(longText),
      publicReason: optional(longText),
      createdAt: instant,
    }),
    10_000,
  ),
  analysisAvailable: flag,
  negotiationAvailable: flag,
  analysis: optional(
    record({
      status: one('queued', 'running', 'succeeded', 'failed', 'cancelled'),
      output: optional(
        record({
          summary: longText,
          missingEvidence: list(longText, 10_000),
          uncertainties: list(longText, 10_000),
        }),
      ),
    }),
  ),
};
/** An application with all that has happened to it. */
export type ProgramReview = RecordOf<typeof reviewFields>;
export const review: Field<ProgramReview> = record(reviewFields);

/** What one side proposes to the other. */
export const offerTerms = record({ ...terms, validUntil: instant });
export type OfferTerms = ValueOf<typeof offerTerms>;

const party = one('applicant', 'zuvan');
export type Party = ValueOf<typeof party>;

const offerFields = {
  id,
  version: wholeNumber(1),
  digest,
  proposedBy: party,
  createdAt: instant,
  economicContent: offerTerms,
  acceptances: list(record({ party, acceptedAt: instant }), 10_000),
};
export type Offer = RecordOf<typeof offerFields>;

const negotiationFields = {
  ...applicationFields,
  commercial: optional(
    record({
      offers: list(record(offerFields), 10_000),
      currentOffer: optional(record(offerFields)),
      capabilities: record({ canOffer: flag, canAccept: flag, canReopen: flag }),
    }),
  ),
};
/** An application about whose terms both sides talk. */
export type ProgramNegotiation = RecordOf<typeof negotiationFields>;
export const negotiation: Field<ProgramNegotiation> = record(negotiationFields);
