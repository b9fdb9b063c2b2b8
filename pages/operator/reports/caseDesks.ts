/** The desks over what people have reported: two decide, two only look up. */
export type DecidingDesk = 'productReports' | 'discussionModeration';
export type ReadingDesk = 'reportQueue' | 'discussionReports';
export type CaseDeskName = DecidingDesk | ReadingDesk;

const isReadOnly = (desk: CaseDeskName): desk is ReadingDesk => desk === 'reportQueue' || desk === 'discussionReports';

/** Whose words explain a refusal. */
export const refusalTopics = {
  productReports: 'productReportsRefusal',
  discussionModeration: 'caseRefusal',
  reportQueue: 'reportQueueRefusal',
  discussionReports: 'discussionReportsRefusal',
} as const satisfies Record<CaseDeskName, string>;

/** Those who only look up read of their desks in the same words. */
export const wordsOf = (desk: CaseDeskName): DecidingDesk | 'reading' => (isReadOnly(desk) ? 'reading' : desk);
