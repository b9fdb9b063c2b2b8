import type { AuditedProps } from '#communities/audit/auditedKinds.ts';
import { describeEvent } from './broadcast/team/describeEvent.ts';
import { radioText } from './parts/radioText.ts';

/** What was done to a broadcast, in the log of its station. */
export function AuditedBroadcast({ entry, nameOf }: AuditedProps) {
  const { t, locale } = radioText.useTexts();
  return describeEvent({ type: entry.targetType, reason: entry.reason }, { t, locale, nameOf });
}
