import type { Fresh } from '#business/contract/businessCalls.ts';
import { createPersonCalls } from '#business/contract/createPersonCalls.ts';
import { readPages } from '#business/contract/readPages.ts';
import { reportTarget } from '#business/discussion/reportTarget.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import {
  digest,
  type Field,
  fitting,
  id,
  instant,
  one,
  optional,
  type RecordOf,
  record,
  text,
  version,
} from '#core/values/replyFields.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import {
  type CaseFilter,
  caseFields,
  casePage,
  casesPerPage,
  contextFields,
  joinPages,
  type OpenCase,
} from './caseRecords.ts';

const { intakes } = contextFields;

const productFields = { ...caseFields, productId: id, reason: text(240) };
export type ReadProductReport = RecordOf<typeof productFields>;

const entryFields = { ...caseFields, target: reportTarget };
export type ReadEntryReport = RecordOf<typeof entryFields>;

/** Behind which row the next page begins. It is sent back just as it came. */
const position: Field<string> = (value, path) =>
  JSON.stringify(
    record({
      kind: one('cases', 'intakes'),
      productId: optional(id),
      reportId: optional(id),
      subjectId: id,
      sessionId: id,
      id,
      createdAt: instant,
    })(value, path),
  );

const productCase = record({ case: record(productFields), intakes, nextCursor: optional(position) });
const entryCase = record({
  case: record(entryFields),
  intakes,
  nextCursor: optional(digest),
  /** The text as it was reported. */
  evidence: record({
    text: text(20_000),
    textHash: optional(digest),
    actingAs: one('user', 'business'),
    versionCreatedAt: instant,
    /** Below which question or comment all of it stands. */
    rootId: optional(id),
    /** What was written to: an answer stands below a question, a reply below a comment. */
    parentId: optional(id),
    parentVersion: optional(version),
  }),
  currentEntry: record({ state: one('published', 'author_deleted', 'team_hidden'), version }),
});

export interface ReadEntry extends OpenCase {
  readonly case: ReadEntryReport;
  readonly evidence: ReturnType<typeof entryCase>['evidence'];
  readonly currentEntry: ReturnType<typeof entryCase>['currentEntry'];
}

const wanted = 'the case that was asked for';

/** What people have reported, for those who read it and decide nothing. */
export function createProductReportsReadService(backend: Pick<ServiceBackend, 'getClient'>) {
  const products = createPersonCalls(backend, 'businessProductReports');
  const entries = createPersonCalls(backend, 'businessProductDiscussionReports');

  async function open<Page extends Pick<OpenCase, 'case' | 'intakes'> & { readonly nextCursor: string | null }>(
    pages: number,
    readPage: (cursor: string | null) => Promise<ServiceResult<Fresh<Page>>>,
  ) {
    const found = joinPages(await readPages(pages, readPage));
    if (!found.ok) return found;
    const { data, until } = found.data;
    return { ok: true, data: { data: { ...data, allowedCaseStatuses: [] }, until } } as const;
  }
  return {
    /** The newest first. */
    listCases: ({ productId }: CaseFilter, cursor: string | null, limit = casesPerPage) =>
      products.read(
        'list_root_business_product_reports_v1',
        { target_product_id: productId, target_cursor: cursor && JSON.parse(cursor), target_limit: limit },
        casePage({ productId }, record(productFields), position),
      ),

    getCase: ({ reportId, productId }: ReadProductReport, pages: number): Promise<ServiceResult<Fresh<OpenCase>>> =>
      open(pages, cursor =>
        products.read(
          'get_root_business_product_report_v1',
          {
            target_product_id: productId,
            target_report_id: reportId,
            target_cursor: cursor && JSON.parse(cursor),
            target_limit: casesPerPage,
          },
          fitting(productCase, wanted, found => found.case.reportId === reportId && found.case.productId === productId),
        ),
      ),

    listEntries: ({ productId }: CaseFilter, cursor: string | null, limit = casesPerPage) =>
      entries.read(
        'list_root_business_product_discussion_reports_v1',
        { target_product_id: productId, target_cursor: cursor, target_limit: limit },
        casePage({ productId }, record(entryFields), digest),
      ),

    openEntry: ({ reportId, target }: ReadEntryReport, pages: number): Promise<ServiceResult<Fresh<ReadEntry>>> =>
      open(pages, target_cursor =>
        entries.read(
          'get_root_business_product_discussion_report_v1',
          {
            target_product_id: target.productId,
            target_report_id: reportId,
            target_cursor,
            target_limit: casesPerPage,
          },
          fitting(
            entryCase,
            wanted,
            found => found.case.reportId === reportId && found.case.target.productId === target.productId,
          ),
        ),
      ),
  };
}

export const productReportsReadService = createProductReportsReadService(serviceBackend);
