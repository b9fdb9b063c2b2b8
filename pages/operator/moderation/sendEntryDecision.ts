import type { SendDecision } from '../center/sending.ts';
import type { CaseDecision } from '../reports/caseRecords.ts';
import { discussionModerationService, type OpenEntry, toSeenReport } from './discussionModerationService.ts';

/** Either about the entry itself, or about the report. */
type EntryWish =
  | { readonly visibility: Parameters<typeof discussionModerationService.moderateEntry> }
  | { readonly case: Parameters<typeof discussionModerationService.reviewCase> };

export function toEntryWish(open: OpenEntry, decision: CaseDecision, reason: string, requestId: string): EntryWish {
  const seen = toSeenReport(open);
  if (decision !== 'hide' && decision !== 'restore') return { case: [seen, decision, reason, requestId] };
  const { entryId, version, moderationVersion } = open.currentEntry;
  const currentEntry = { entryId, version, moderationVersion };
  return { visibility: [{ ...seen, currentEntry }, decision, reason, requestId] };
}

export const sendEntryDecision: SendDecision<EntryWish> = wish =>
  'case' in wish
    ? discussionModerationService.reviewCase(...wish.case)
    : discussionModerationService.moderateEntry(...wish.visibility);
