import { countCharacters } from '#core/values/countCharacters.ts';
import { digest, id, one, record } from '#core/values/replyFields.ts';

export const longestReason = 80;
export const longestDetails = 1_000;

interface ReportWords {
  readonly reason: string;
  readonly details: string;
}

export interface Report extends ReportWords {
  /** Of what the backend knew of the thing when the person read it. */
  readonly contextDigest: string;
  /** The same report counts once, however often it arrives. */
  readonly requestId: string;
}

/** How the backend confirms a report: it joins the case of all who have reported the same. */
export const receiptFields = {
  applied: { requestId: id, contextDigest: digest, reportId: id, intakeId: id },
  currentCase: record({ status: one('open', 'triaged', 'resolved', 'dismissed') }),
};

export interface ReportReceipt {
  readonly reportId: string;
  readonly intakeId: string;
  readonly status: ReturnType<typeof receiptFields.currentCase>['status'];
}

export const toReceipt = ({
  applied: { reportId, intakeId },
  currentCase: { status },
}: {
  readonly applied: Pick<ReportReceipt, 'reportId' | 'intakeId'>;
  readonly currentCase: Pick<ReportReceipt, 'status'>;
}): ReportReceipt => ({ reportId, intakeId, status });

/** A reason in one line, and as many lines of details as somebody wants to give. Undefined while it is too little or too much. */
export function toReportWords(reason: string, details: string): ReportWords | undefined {
  const words = { reason: reason.trim(), details: details.replaceAll('\r\n', '\n').trim() };
  const length = countCharacters(words.reason);
  const isWhole = length >= 2 && length <= longestReason && countCharacters(words.details) <= longestDetails;
  const isReadable = !/\p{Cc}/u.test(words.reason) && !/[^\P{Cc}\t\n]/u.test(words.details);
  return isWhole && isReadable ? words : undefined;
}
