import type { Fresh } from '#business/contract/businessCalls.ts';
import type { Pages } from '#business/contract/readPages.ts';
import {
  count,
  digest,
  id,
  instant,
  list,
  one,
  optional,
  type RecordOf,
  record,
  text,
  type ValueOf,
  version,
} from '#core/values/replyFields.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

export const caseStatuses = ['open', 'triaged', 'resolved', 'dismissed'] as const;
export type CaseStatus = (typeof caseStatuses)[number];

/** What an operator can make of a case. */
export const decidedStatuses = ['triaged', 'resolved', 'dismissed'] as const;
export type DecidedStatus = (typeof decidedStatuses)[number];
/** What was reported can also be hidden from everybody, where it is something that people have written. */
export type CaseDecision = DecidedStatus | 'hide' | 'restore';

export const casesPerPage = 25;

export const caseFields = {
  reportId: id,
  status: one(...caseStatuses),
  caseVersion: version,
  createdAt: instant,
  intakeCount: count,
  /** Which product it is about, and where it is found while everybody can see it. */
  product: optional(
    record({
      name: text(240),
      businessName: text(240),
      address: optional(record({ businessSlug: text(240), productSlug: text(240) })),
    }),
  ),
};
/** Something that people have reported. All who report the same join one case. */
export type ReportedCase = RecordOf<typeof caseFields>;

export const contextFields = {
  /** What each person has said about it. */
  intakes: list(record({ intakeId: id, reason: text(1_000), details: text(4_000), createdAt: instant }), casesPerPage),
  nextCursor: optional(digest),
  /** Of all that the operator sees: a decision about anything else is refused. */
  contextDigest: digest,
  allowedCaseStatuses: list(one(...decidedStatuses), decidedStatuses.length),
};
type Context = ValueOf<ReturnType<typeof record<typeof contextFields>>>;

/** A case with all that an operator has to know before they decide. */
export interface OpenCase extends Omit<Context, 'nextCursor'> {
  readonly case: ReportedCase;
  readonly hasMore: boolean;
}

/** The reports of several pages stand below the latest state of their case. */
export function joinPages<Page extends Context>(
  answer: ServiceResult<Fresh<Pages<Page>>>,
): ServiceResult<Fresh<Page & { readonly hasMore: boolean }>> {
  if (!answer.ok) return answer;
  const { data, until } = answer.data;
  const intakes = data.pages.flatMap(page => page.intakes);
  return { ok: true, data: { data: { ...data.last, intakes, hasMore: data.hasMore }, until } };
}
