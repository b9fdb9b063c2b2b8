/*
 * Offers the publisher program's procedures as methods that answer with a service result: for
 * applicants their eligibility, state, applications and the right to go live, for reviewers the
 * queue, the decision and the ban. Each method hands ask a call by the procedure's name and a
 * failure to fall back on, and those that answer with data add a reader from programRecords. The
 * factory takes only the way to a client, so tests can run it on a sample backend, while the app
 * shares the one instance made at the end.
 */
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import {
  type LiveStartPermission,
  type PublisherApplication,
  type PublisherEligibility,
  type PublisherProgramState,
  type ReviewedApplication,
  readApplications,
  readEligibility,
  readProgramState,
  readReview,
  readReviews,
  readStartPermission,
} from './programRecords.ts';

/** What somebody tells of themselves. Companies tell more. */
export interface PublisherApplicationInput {
  /**
   * For 'publisher' the backend also wants a company name, though the type leaves it optional.
   * Nothing is checked here before sending.
   */
  readonly applicationType: 'creator' | 'publisher';
  readonly displayPublisherName: string;
  readonly shortBio: string;
  readonly categories?: readonly string[];
  readonly legalName?: string;
  readonly countryCode?: string;
  readonly legalAddress?: string;
  readonly experienceText?: string;
  readonly streamTypes?: readonly string[];
  readonly socialLinks?: readonly string[];
  readonly portfolioLinks?: readonly string[];
  /**
   * From here on the fields concern companies. Left out they are sent as null, unlike the ones
   * above, which are sent as empty text or an empty list.
   */
  readonly companyName?: string | null;
  readonly tradeName?: string | null;
  readonly companyRegistrationNumber?: string | null;
  readonly taxNumber?: string | null;
  readonly companyCountryCode?: string | null;
  readonly companyAddress?: string | null;
  readonly authorizedPersonName?: string | null;
  readonly authorizedPersonTitle?: string | null;
  readonly corporateEmail?: string | null;
  readonly websiteUrl?: string | null;
}

/**
 * What is left out doesn't narrow the queue by a value: it is sent as null, and the limit as 50.
 */
interface ReviewFilter {
  readonly status?: string;
  readonly type?: PublisherApplication['applicationType'];
  readonly eligibilityFilter?: string;
  readonly limit?: number;
}

/**
 * One fallback for each kind of question. The backend's own codes can still come through, such as
 * PUBLISHER_NOT_ELIGIBLE when somebody applies too early. The ban shares the review's fallback.
 */
const refusals = {
  read: failure('PUBLISHER_PROGRAM_FAILED', 'The publisher program gave no readable answer.'),
  submit: failure('PUBLISHER_APPLICATION_FAILED', 'The application could not be submitted.'),
  review: failure('PUBLISHER_REVIEW_FAILED', 'The review could not be done.'),
};

/** The way to going live for everybody. The backend knows who asks, and who may decide for others. */
export function createPublisherProgramService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  // For the procedures that need no arguments, since they answer for whoever asks. The reader's
  // undefined marks a reply that can't be read, which is why every reader gives that and doesn't
  // throw.
  const read = <Data>(procedure: string, take: (reply: unknown) => Data | undefined) =>
    ask(getClient, client => client.rpc(procedure), refusals.read, take);
  return {
    getEligibility: (): Promise<ServiceResult<PublisherEligibility>> =>
      read('get_publisher_application_eligibility', readEligibility),

    getProgramState: (): Promise<ServiceResult<PublisherProgramState>> =>
      read('get_own_publisher_program_state', readProgramState),

    /** The current one first. */
    listOwnApplications: (): Promise<ServiceResult<readonly PublisherApplication[]>> =>
      read('get_own_publisher_applications', readApplications),

    canStartLiveStream: (): Promise<ServiceResult<LiveStartPermission>> =>
      read('can_start_zuvan_live_stream', readStartPermission),

    // No reader is passed, so success says only that the application went through. Whoever needs
    // its id or status has to ask for the list again.
    submitApplication: (input: PublisherApplicationInput): Promise<ServiceResult> =>
      ask(getClient, client => client.rpc('submit_publisher_creator_application', toArguments(input)), refusals.submit),

    /** For reviewers, like what follows. */
    listReviewQueue: (filter: ReviewFilter = {}): Promise<ServiceResult<readonly ReviewedApplication[]>> =>
      ask(
        getClient,
        client =>
          client.rpc('list_publisher_application_reviews', {
            target_status: filter.status ?? null,
            target_type: filter.type ?? null,
            target_eligibility_filter: filter.eligibilityFilter ?? null,
            target_limit: filter.limit ?? 50,
          }),
        refusals.review,
        readReviews,
      ),

    // The applicant gets to see the reason, as the question 'Which kettles?' in the test, while
    // the notes come back only in the reviewers' records. Called without a reason it sends null,
    // and the applicant then sees none.
    reviewApplication: (
      id: string,
      decision: string,
      reason: string | null = null,
      notes: string | null = null,
    ): Promise<ServiceResult<ReviewedApplication>> =>
      ask(
        getClient,
        client =>
          client.rpc('review_publisher_application', {
            target_application_id: id,
            target_decision: decision,
            target_reason: reason,
            target_internal_notes: notes,
          }),
        refusals.review,
        readReview,
      ),

    /** Until somebody takes it back. */
    setLiveBan: (userId: string, reason: string): Promise<ServiceResult> =>
      ask(
        getClient,
        client =>
          client.rpc('set_publisher_live_ban', {
            target_user_id: userId,
            target_reason: reason,
            target_expires_at: null,
          }),
        refusals.review,
      ),
  };
}

/**
 * Drawn from the factory, so a method added there is part of the type at once.
 */
export type PublisherProgramService = ReturnType<typeof createPublisherProgramService>;

/**
 * Names every argument in each call, also those left out. Only null and undefined are replaced, so
 * an empty text from a form is sent as it is, also for the company's fields, where it differs from
 * null.
 */
const toArguments = (input: PublisherApplicationInput) => ({
  target_application_type: input.applicationType,
  target_display_publisher_name: input.displayPublisherName,
  target_legal_name: input.legalName ?? '',
  target_country_code: input.countryCode ?? '',
  target_legal_address: input.legalAddress ?? '',
  target_categories: input.categories ?? [],
  target_short_bio: input.shortBio,
  target_experience_text: input.experienceText ?? '',
  target_stream_types: input.streamTypes ?? [],
  target_social_links: input.socialLinks ?? [],
  target_portfolio_links: input.portfolioLinks ?? [],
  target_company_name: input.companyName ?? null,
  target_trade_name: input.tradeName ?? null,
  target_company_registration_number: input.companyRegistrationNumber ?? null,
  target_tax_number: input.taxNumber ?? null,
  target_company_country_code: input.companyCountryCode ?? null,
  target_company_address: input.companyAddress ?? null,
  target_authorized_person_name: input.authorizedPersonName ?? null,
  target_authorized_person_title: input.authorizedPersonTitle ?? null,
  target_corporate_email: input.corporateEmail ?? null,
  target_website_url: input.websiteUrl ?? null,
});

/**
 * Made while the module loads, but a client is asked for only when a method is called.
 */
export const publisherProgramService: PublisherProgramService = createPublisherProgramService(serviceBackend);
