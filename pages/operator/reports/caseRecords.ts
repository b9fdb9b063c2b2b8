import type { Fresh } from '#business/contract/businessCalls.ts';
import type { Pages } from '#business/contract/readPages.ts';
import { shownProduct } from '#business/product/shownProduct.ts';
import { readableList } from '#core/backend/forgivingFields.ts';
import { isRecord } from '#core/values/isRecord.ts';
import {
  count,
  digest,
  type Field,
  id,
  instant,
  isoToMicroseconds,
  list,
  one,
  optional,
  type RecordOf,
  record,
  text,
  type ValueOf,
  version,
} from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

export const caseStatuses = ['open', 'triaged', 'resolved', 'dismissed'] as const;
export type CaseStatus = (typeof caseStatuses)[number];

/** What an operator can make of a case. */
export const decidedStatuses = ['triaged', 'resolved', 'dismissed'] as const;
export type DecidedStatus = (typeof decidedStatuses)[number];
/** What was reported can also be hidden from everybody, where it is something that people have written. */
export type CaseDecision = DecidedStatus | 'hide' | 'restore';

export const casesPerPage = 25;

/** Which cases are wanted. */
export interface CaseFilter {
  readonly status: CaseStatus | null;
  readonly productId: string | null;
}

/** One page of reports. One that was made for another product or another state than was asked for isn't the answer. */
export const casePage = <Row, Cursor>(
  filter: Partial<CaseFilter>,
  row: Field<Row>,
  cursor: Field<Cursor>,
): Field<{ readonly items: readonly Row[]; readonly nextCursor: Cursor | null }> => {
  const read = record({ items: readableList(row), nextCursor: optional(cursor) });
  return (value, path) => {
    for (const [name, wanted] of Object.entries(filter)) {
      const found = isRecord(value) ? value[name] : undefined;
      if (found !== wanted) throw new TypeError(`${path}.${name} should be ${wanted}`);
    }
    return read(value, path);
  };
};

export const caseFields = {
  reportId: id,
  status: one(...caseStatuses),
  createdAt: instant,
  resolvedAt: optional(instant),
  /** A case that is open says itself what people have reported. */
  intakeCount: optional(count),
  latestIntakeAt: optional(instant),
  /** Of the business whose product it is. Only a case that is open says this. */
  organizationId: optional(id),
  /** Not every backend says this beside the id of the product. */
  product: optional(
    record({
      name: text(240),
      businessName: text(240),
      /** Where it is found while everybody can see it. */
      address: optional(record({ businessSlug: text(240), productSlug: text(240) })),
    }),
  ),
};
/** Something that people have reported. All who report the same join one case. */
export type ReportedCase = RecordOf<typeof caseFields>;

/** Rises with each decision: whoever decides names the version that they have seen. */
export const decidable = { caseVersion: version };

/** Versions can be larger than a number holds exactly. */
export const isNextVersion = (next: string, last: string): boolean => BigInt(next) === BigInt(last) + 1n;

const intake = record({
  intakeId: id,
  reason: text(1_000),
  details: optional(text(4_000)),
  createdAt: instant,
  /** The product just as that person saw it. */
  target: optional(shownProduct),
});

export const contextFields = {
  /** What each person has said about it. */
  intakes: list(intake, casesPerPage),
  nextCursor: optional(digest),
  /** Of all that the operator sees: a decision about anything else is refused. */
  contextDigest: digest,
  allowedCaseStatuses: list(one(...decidedStatuses), decidedStatuses.length),
};

const nextStatuses: Readonly<Record<CaseStatus, readonly DecidedStatus[]>> = {
  open: decidedStatuses,
  triaged: ['resolved', 'dismissed'],
  resolved: [],
  dismissed: [],
};

/** Whether a case offers just what can still be made of it, each once. */
export const offersNextStatuses = ({
  case: { status },
  allowedCaseStatuses: allowed,
}: Pick<DecidableCase, 'case' | 'allowedCaseStatuses'>): boolean =>
  new Set(allowed).size === allowed.length && allowed.every(one => nextStatuses[status].includes(one));

/** A case with all that people say about it. */
export interface OpenCase {
  readonly case: ReportedCase;
  readonly intakes: readonly ValueOf<typeof intake>[];
  readonly hasMore: boolean;
  readonly allowedCaseStatuses: readonly DecidedStatus[];
  /** Where it is about something that can be hidden. */
  readonly allowedEntryActions?: readonly string[];
}

/** The same with all that an operator has to name when they decide. */
export interface DecidableCase extends OpenCase {
  readonly case: ReportedCase & RecordOf<typeof decidable>;
  readonly contextDigest: string;
}

/** What an operator has seen of a case when they decide, as far as the backend asks for it or names it in its receipt. */
export interface SeenCase extends Pick<DecidableCase, 'contextDigest'> {
  readonly case: Pick<DecidableCase['case'], 'reportId' | 'caseVersion'>;
}
export const toSeenCase = ({ case: { reportId, caseVersion }, contextDigest }: DecidableCase): SeenCase => ({
  case: { reportId, caseVersion },
  contextDigest,
});

const unordered = failure('INVALID_RESPONSE', 'A page of reports does not follow the one before it.');

/** The newest come first over all pages, and those of one moment by their ids. A page that breaks this isn't the next. */
export function checkOrder<Answer, Row extends { readonly createdAt: string }>(
  answer: Answer,
  rows: readonly Row[],
  idOf: (row: Row) => string,
): Answer | typeof unordered {
  const isOrdered = rows.every((row, at) => {
    const before = rows[at - 1];
    if (!before) return true;
    const elapsed = isoToMicroseconds(before.createdAt) - isoToMicroseconds(row.createdAt);
    return elapsed > 0 || (elapsed === 0 && idOf(row) < idOf(before));
  });
  return isOrdered ? answer : unordered;
}

/** The reports of several pages stand below the latest state of their case. */
export function joinPages<Page extends Pick<OpenCase, 'intakes'>>(
  answer: ServiceResult<Fresh<Pages<Page>>>,
): ServiceResult<Fresh<Page & { readonly hasMore: boolean }>> {
  if (!answer.ok) return answer;
  const { data, until } = answer.data;
  const intakes = data.pages.flatMap(page => page.intakes);
  const joined = { ok: true, data: { data: { ...data.last, intakes, hasMore: data.hasMore }, until } } as const;
  return checkOrder(joined, intakes, ({ intakeId }) => intakeId);
}
