import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { body, id, label, list, one, optional, record, type ValueOf, version } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from '../contract/businessCalls.ts';
import { createPersonCalls } from '../contract/createPersonCalls.ts';
import { slug } from '../product/publishedProduct.ts';
import { longestLabel, mostCategories } from './categoryRecords.ts';

const suggestion = record({
  summary: body(1_000),
  /** What the business could say more clearly. */
  uncertainties: list(body(500), 5),
  categories: list(record({ label: label(longestLabel), slug, reason: label(500) }), mostCategories),
});

const setup = record({
  kind: one('category_ai_setup'),
  organizationId: id,
  currentCategoryVersion: version,
  job: optional(
    record({
      jobId: id,
      jobVersion: version,
      state: one('queued', 'claimed', 'dispatched', 'succeeded', 'failed', 'abandoned'),
    }),
  ),
  result: optional(record({ providerMode: one('real', 'synthetic'), suggestion })),
});
/** What became of the one suggestion that a business gets. */
export type CategoryAiSetup = ValueOf<typeof setup>;

const receipt = record({ kind: one('category_ai_request', 'category_ai_abandon'), requestId: id, current: setup });

/** What a business says of itself, so that categories can be suggested to it. */
export interface Declaration {
  readonly brandName: string;
  readonly industry: string;
  readonly businessDescription: string;
  readonly productsOrServices: string;
  /** Two capital letters. */
  readonly countryCode: string | null;
}

const unreadable = failure('INVALID_RESPONSE', 'A reply about suggested categories is about something else.');

/** What a backend says that suggests nothing, or nothing more for now. Trying again wouldn't help. */
const absent = new Set([
  'NOT_OFFERED',
  'NOT_CONFIGURED',
  'SERVER_CONTRACT_UNAVAILABLE',
  'POLICY_UNAVAILABLE',
  'CATEGORY_AI_DISPATCH_HELD',
  'CATEGORY_AI_BUDGET_EXHAUSTED',
]);
const tellAbsence = <Data>(answer: ServiceResult<Data>): ServiceResult<Data> =>
  !answer.ok && absent.has(answer.error.code)
    ? failure('PRODUCER_NOT_CONFIGURED', 'This backend suggests no categories.')
    : answer;

/** Asks for the first categories of a business. */
export function createCategoryAiSetupService(backend: Pick<ServiceBackend, 'getClient'>) {
  const calls = createPersonCalls(backend, 'businessCategoryAi');
  async function write(
    procedure: string,
    wanted: {
      readonly target_organization_id: string;
      readonly target_request_id: string;
      readonly [field: string]: unknown;
    },
  ): Promise<ServiceResult<Fresh<CategoryAiSetup>>> {
    const answer = tellAbsence(await calls.read(procedure, wanted, receipt));
    if (!answer.ok) return answer;
    const { data, until } = answer.data;
    const isWanted =
      data.requestId === wanted.target_request_id && data.current.organizationId === wanted.target_organization_id;
    return isWanted ? { ok: true, data: { data: data.current, until } } : unreadable;
  }
  return {
    async getSetup(organizationId: string): Promise<ServiceResult<Fresh<CategoryAiSetup>>> {
      const wanted = { target_organization_id: organizationId };
      const answer = tellAbsence(await calls.read('get_business_category_ai_setup_v1', wanted, setup));
      return answer.ok && answer.data.data.organizationId !== organizationId ? unreadable : answer;
    },

    /** It may take a while until there is a result. */
    async requestSetup(
      { organizationId, currentCategoryVersion }: CategoryAiSetup,
      { brandName, businessDescription, productsOrServices, industry, countryCode }: Declaration,
      locale: 'tr' | 'en',
      requestId: string,
    ): Promise<ServiceResult<Fresh<CategoryAiSetup>>> {
      const wanted = {
        target_organization_id: organizationId,
        target_expected_category_version: currentCategoryVersion,
        // The backend takes the fingerprint of these in this order.
        target_input: {
          schemaVersion: 1,
          brandName,
          businessDescription,
          productsOrServices,
          industry,
          countryCode,
          locale,
        },
        target_request_id: requestId,
      };
      return write('request_business_category_ai_setup_v1', wanted);
    },
    /** Possible until somebody has begun with it. The business can ask again afterwards. */
    abandonSetup: (
      organizationId: string,
      { jobId, jobVersion }: NonNullable<CategoryAiSetup['job']>,
      requestId: string,
    ): Promise<ServiceResult<Fresh<CategoryAiSetup>>> =>
      write('abandon_business_category_ai_setup_v1', {
        target_organization_id: organizationId,
        target_job_id: jobId,
        target_expected_job_version: jobVersion,
        target_reason: 'cancelled_before_dispatch',
        target_request_id: requestId,
      }),
  };
}

export const categoryAiSetupService = createCategoryAiSetupService(serviceBackend);
