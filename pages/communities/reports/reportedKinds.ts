import type { Load } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { slot } from '#shell/kernel/slot.ts';
import type { SafetyReport } from './safetyReport.ts';

export interface RemedyProps {
  readonly report: SafetyReport;
  readonly disabled: boolean;
  /** Told why, once it is done: that decides the report. Without a reason the one beside the report counts. */
  onDone(reason?: string): void;
}

/** Things of other areas that people report. Members need no such entry. */
export interface ReportedKind {
  readonly targetTypes: readonly SafetyReport['targetType'][];
  /** Leads to what was reported, where the communities don't know the way. */
  open?(shell: Shell, report: SafetyReport): Promise<unknown>;
  /** Says what it is called, where the report kept nothing of it. */
  readonly subject?: Load<{ report: SafetyReport }>;
  /** A button for those who may do something about it there. */
  readonly remedy: Load<RemedyProps>;
}

export const reportedKinds = slot<ReportedKind>('reportedKinds');
