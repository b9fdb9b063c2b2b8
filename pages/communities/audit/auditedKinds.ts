import type { Load } from '#shell/kernel/feature.ts';
import { slot } from '#shell/kernel/slot.ts';
import type { AuditLogEntry } from './auditEntry.ts';

export interface AuditedProps {
  readonly entry: AuditLogEntry;
  nameOf(userId: string): string;
}

/** Things of other areas that the log of a community tells of. */
interface AuditedKind {
  readonly targetTypes: readonly string[];
  /** Says what was done, where the backend has written it down for machines. */
  readonly words: Load<AuditedProps>;
}

export const auditedKinds = slot<AuditedKind>('auditedKinds');
