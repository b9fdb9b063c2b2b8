/*
 * Shows two fixed lists of steps in dialogs, both drawn by the same Checklist. The steps are text
 * keys, translated before they reach it. Each row is tagged pending, since nothing here reads
 * whether a step is done.
 */
import { Button } from '#ui/controls/Button.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { usePlanning } from '../frame/planningContext.ts';
import { StatusTag } from '../frame/StatusTag.tsx';
import { pending } from '../plan/vocabulary.ts';
import { PlanDialog } from './PlanDialog.tsx';

/**
 * The translated step is also the key of its row, so two steps of one list must not read the same
 * in any language.
 */
const Checklist = ({ steps }: { steps: readonly string[] }) => (
  <div>
    {steps.map(step => (
      <ListRow key={step} title={step} end={<StatusTag status={pending} />} />
    ))}
  </div>
);

/** What has to be there before anybody decides on an application. */
export function ApplicationGates() {
  const { t } = usePlanning();
  // The const assertion keeps the literal names, which lets t accept them as text keys.
  const steps = ['applicationAuth', 'applicationOwner', 'originalEvidence', 'applicationOffline'] as const;
  return (
    <PlanDialog title={t('applicationGates')} actions={<Button disabled>{t('applicationDisabled')}</Button>}>
      <Checklist steps={steps.map(step => t(step))} />
    </PlanDialog>
  );
}

/** What has to be ready before a creator goes live. */
export function StudioReadiness() {
  const { t } = usePlanning();
  const steps = ['studioReview', 'studioBadge', 'studioLive', 'studioQuality', 'studioDelivery'] as const;
  return (
    <PlanDialog title={t('studioReadiness')}>
      <Checklist steps={steps.map(step => t(step))} />
      <p className="planning-scope">{t('studioScope')}</p>
    </PlanDialog>
  );
}
