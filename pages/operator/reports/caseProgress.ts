import { isoToMicroseconds } from '#core/values/replyFields.ts';
import type { CaseStatus } from './caseRecords.ts';

interface CaseState {
  readonly reportId: string;
  readonly productId: string;
  readonly status: CaseStatus;
  readonly caseVersion: string;
  readonly intakeCount: number | null;
  readonly latestIntakeAt: string | null;
}

const isClosed = ({ status }: CaseState) => status === 'resolved' || status === 'dismissed';

function follows(next: CaseState, last: CaseState): boolean {
  if (next.productId !== last.productId) return false;
  const risen = BigInt(next.caseVersion) - BigInt(last.caseVersion);
  const isMoved = next.status !== last.status;
  if (risen < 0n || (risen === 0n && isMoved) || (isClosed(last) && (risen > 0n || isMoved))) return false;
  if (next.intakeCount === null || last.intakeCount === null) return true;
  if (next.latestIntakeAt === null || last.latestIntakeAt === null) return next.intakeCount >= last.intakeCount;
  const later = isoToMicroseconds(next.latestIntakeAt) - isoToMicroseconds(last.latestIntakeAt);
  return next.intakeCount === last.intakeCount ? later === 0 : next.intakeCount > last.intakeCount && later >= 0;
}

/**
 * Remembers how far each case was when it was last read. An answer that was made earlier can come later, and would put a
 * case that is decided back among those that wait. It is refused once: when the next says the same, that is how things stand.
 */
export function createCaseProgress() {
  const newest = new Map<string, CaseState>();
  /** Answers whether none of them falls behind what is known. Only then they are remembered. */
  return (states: readonly CaseState[]): boolean => {
    const isNew = states.every(state => {
      const last = newest.get(state.reportId);
      return !last || follows(state, last);
    });
    if (isNew) for (const state of states) newest.set(state.reportId, state);
    else newest.clear();
    return isNew;
  };
}
