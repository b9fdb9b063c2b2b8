import { ask } from '#core/backend/ask.ts';
import { readableList, readablePart } from '#core/backend/forgivingFields.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { id, optional, record, text, type ValueOf, wholeNumber } from '#core/values/replyFields.ts';
import { failure } from '#core/values/serviceResult.ts';

const count = optional(wholeNumber());

/** How far the campaigns of a business are, and what it has agreed with creators. */
const summary = record({
  businessId: id,
  draftCampaigns: count,
  pendingReviewCampaigns: count,
  readyButDisabledCampaigns: count,
  rejectedCampaigns: count,
  /** Not all backends list them. */
  agreementIds: readableList(id, 200),
});

const summaries = record({ businesses: readableList(summary) });

const stream = record({
  agreementStatus: text(60),
  reasons: readableList(text(60), 50),
  /** What the creator has promised to call it. */
  disclosure: readablePart(record({ label: optional(text(60)) })),
  /** What it is going to be about. Not all backends tell. */
  subject: readablePart(text(300)),
});
export type SponsoredStream = ValueOf<typeof stream>;

const unreadable = failure('INVALID_RESPONSE', 'A reply about sponsored streams could not be used.');

/** What a business has under way with others: ads, and streams of creators. */
export function createSponsoringService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    getBusinessCampaignSummary: (organizationId: string) =>
      ask(
        getClient,
        client => client.rpc('get_business_campaign_summary', { target_organization_id: organizationId }),
        unreadable,
        (reply: unknown) =>
          readReply(summaries, reply)?.businesses.find(({ businessId }) => businessId === organizationId),
      ),

    /** Only the creator answers it. */
    getSponsoredLiveReadiness: (agreementId: string) =>
      ask(
        getClient,
        client => client.rpc('get_sponsored_live_readiness', { p_agreement_id: agreementId }),
        unreadable,
        (reply: unknown) => readReply(stream, reply),
      ),
  };
}

export const sponsoringService = createSponsoringService(serviceBackend);
