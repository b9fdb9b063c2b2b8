/*
 * Writes what was changed as one stored text, and later puts it into the reader's language by
 * recognising that text. Both directions share the same opening words, so a stored message is
 * understood only while those words stay the same.
 */
import { type PlanningTexts, storedPlanningTexts } from '#i18n/locales/planningResources.ts';
import type { LateTranslator } from '#i18n/translation/createLateTexts.ts';
import type { PlanAuditEntry } from './planStore.ts';

/** What a form changes, where the person gives it no name. */
const kinds = {
  record: 'operationPlan',
  day: 'experimentAuditSubject',
  allocation: 'draftAllocation',
  dates: 'experimentPeriod',
  observation: 'aggregateReview',
} as const satisfies Record<string, keyof PlanningTexts>;

type Change = Pick<PlanAuditEntry, 'message' | 'event'>;

/**
 * What stands before the subject. The subject is appended to it on writing and cut off after it on
 * reading.
 */
const [updated = ''] = storedPlanningTexts.auditUpdated.split('{{subject}}');

export const changes = {
  named: (name: string): Change => ({ message: updated + name, event: 'updated' }),
  ofKind: (kind: 'dates' | 'observation'): Change => ({ message: updated + kind, event: 'updated-kind' }),
  budgetRemoved: { message: storedPlanningTexts.auditBudgetRemoved },
  imported: { message: storedPlanningTexts.auditImported },
} as const;

/** A change in the language of whoever reads it. */
export function interactionAuditMessage({ message, event }: Change, write: LateTranslator<PlanningTexts>): string {
  if (message.startsWith(updated)) {
    const subject = message.slice(updated.length);
    // The event tells a kind from a name: ofKind('dates') is translated, while a thing that
    // somebody named "dates" keeps its name.
    const kind = event === 'updated-kind' && Object.hasOwn(kinds, subject) ? kinds[subject as 'record'] : undefined;
    return write('auditUpdated', { subject: kind ? write(kind) : subject });
  }
  if (message === storedPlanningTexts.auditBudgetRemoved) return write('auditBudgetRemoved');
  return message === storedPlanningTexts.auditImported ? write('auditImported') : message;
}
