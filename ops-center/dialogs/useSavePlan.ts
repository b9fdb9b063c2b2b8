import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { usePlanning } from '../frame/planningContext.ts';
import type { Refused } from '../plan/checked.ts';
import type { PlanContent } from '../plan/planFile.ts';
import type { PlanAuditEntry } from '../plan/planStore.ts';
import type { PlanningTranslator } from '../planningTexts.ts';

/** Stores what a form has changed and closes it, or answers why it can't. */
export function useSavePlan() {
  const { t, save, show } = usePlanning();
  return (content: Partial<PlanContent>, change: Pick<PlanAuditEntry, 'message' | 'event'>): string | undefined => {
    if (!save(content, change)) return t('notKept');
    show(null);
    pushToast(t('planSaved'), 'success');
  };
}

/** All reasons in one line. */
export function explainFaults({ faults, within }: Refused, t: PlanningTranslator): string {
  const error = faults.map(fault => t(`fault.${fault}`)).join(' ');
  return within ? t(`inFile.${within}`, { error }) : error;
}
