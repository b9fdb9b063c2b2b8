/*
 * Adds one budget draft to the plan through a PlanForm of three empty fields. What is typed stays
 * text until submit, when it is checked together with the drafts that the plan already has.
 */
import { usePlanning } from '../frame/planningContext.ts';
import { changes } from '../plan/changes.ts';
import { validateBudget } from '../plan/money.ts';
import { PlanForm } from './PlanForm.tsx';
import { explainFaults, useSavePlan } from './useSavePlan.ts';

/** Adds money that somebody would like to spend. */
export function BudgetForm() {
  const { t, plan } = usePlanning();
  const save = useSavePlan();
  return (
    <PlanForm
      title={t('draftAllocation')}
      fields={{
        name: { label: t('campaignPeriod'), value: '', limit: 180 },
        amount: { label: t('amountTry'), value: '', limit: 20 },
        date: { label: t('dueDate'), value: '', kind: 'date' },
      }}
      onSubmit={draft => {
        // The new draft goes last, and the list that validateBudget answers is what gets saved,
        // not the typed strings.
        const checked = validateBudget([...plan.budgetDrafts, draft]);
        return checked.ok ? save({ budgetDrafts: checked.data }, changes.named(draft.name)) : explainFaults(checked, t);
      }}
    />
  );
}
