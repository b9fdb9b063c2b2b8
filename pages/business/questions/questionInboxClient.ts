import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import {
  count,
  digest,
  flag,
  id,
  instant,
  label,
  list,
  one,
  optional,
  record,
  text,
  type ValueOf,
  version,
} from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from '../contract/businessCalls.ts';
import { createPersonCalls } from '../contract/createPersonCalls.ts';
import { readPages } from '../contract/readPages.ts';
import { longestEntry } from '../discussion/entryText.ts';
import { slug } from '../product/publishedProduct.ts';
import { shownProduct } from '../product/shownProduct.ts';

const pageSize = 25;

export const answerStates = ['unanswered', 'answered'] as const;
export type AnswerState = (typeof answerStates)[number];

const question = record({
  questionId: id,
  questionVersion: version,
  questionText: text(2 * longestEntry),
  createdAt: instant,
  editedAt: optional(instant),
  productName: label(500),
  productSlug: slug,
  businessSlug: slug,
  /** What the asker had before them, and the product as it is now. */
  originalReference: shownProduct,
  target: shownProduct,
  businessAnswerCount: count,
  totalAnswerCount: count,
  answerState: one(...answerStates),
});
export type InboxQuestion = ValueOf<typeof question>;

const page = record({
  kind: one('business_product_question_inbox'),
  organizationId: id,
  state: optional(one(...answerStates)),
  items: list(question, pageSize),
  hasMore: flag,
  nextCursor: optional(digest),
});

export interface QuestionsSoFar {
  readonly questions: readonly InboxQuestion[];
  readonly hasMore: boolean;
}

const unreadable = failure('INVALID_RESPONSE', 'Questions to a business are not those that were asked for.');

/** What people ask about the products of a business, for those who answer in its name. */
export function createQuestionInboxClient(backend: Pick<ServiceBackend, 'getClient'>) {
  const calls = createPersonCalls(backend, 'businessProductQuestionInbox');

  async function readPage(
    organizationId: string,
    state: AnswerState | null,
    cursor: string | null,
  ): Promise<ServiceResult<Fresh<ValueOf<typeof page>>>> {
    const answer = await calls.read(
      'list_business_product_question_inbox_v1',
      {
        target_organization_id: organizationId,
        target_state: state,
        target_cursor: cursor,
        target_limit: pageSize,
      },
      page,
    );
    if (!answer.ok) return answer;
    const { data } = answer.data;
    return data.organizationId === organizationId.toLowerCase() && data.state === state ? answer : unreadable;
  }

  return {
    /** The newest first, from the beginning, as many pages as are wanted. Without a state, all of them. */
    async getInbox(
      organizationId: string,
      state: AnswerState | null,
      pages: number,
    ): Promise<ServiceResult<Fresh<QuestionsSoFar>>> {
      const answer = await readPages(pages, cursor => readPage(organizationId, state, cursor));
      if (!answer.ok) return answer;
      const { data, until } = answer.data;
      const questions = new Map(data.pages.flatMap(({ items }) => items.map(one => [one.questionId, one])));
      return { ok: true, data: { data: { questions: [...questions.values()], hasMore: data.hasMore }, until } };
    },
  };
}

export const questionInboxClient = createQuestionInboxClient(serviceBackend);
