/*
 * Explains one stage of growth with texts chosen by its name: the same stage ends a key under
 * growth, growthAbout and growthSource, so a new stage needs all three. Value, owner, next step
 * and the pending tag are fixed and don't come from the plan.
 */
import { usePlanning } from '../frame/planningContext.ts';
import { StatusTag } from '../frame/StatusTag.tsx';
import { type GrowthStage, pending } from '../plan/vocabulary.ts';
import { Facts } from './Facts.tsx';
import { PlanDialog } from './PlanDialog.tsx';

/** What a stage of growth means and who could tell its number. */
export function GrowthStageDialog({ stage }: { stage: GrowthStage }) {
  const { t } = usePlanning();
  return (
    <PlanDialog title={t(`growth.${stage}`)}>
      <p>{t(`growthAbout.${stage}`)}</p>
      <Facts
        rows={[
          { label: t('evidenceSource'), value: t(`growthSource.${stage}`) },
          { label: t('verifiedValue'), value: t('notConnected') },
          { label: t('owner'), value: t('unassigned') },
          { label: t('nextStep'), value: t('reviewPeriod') },
        ]}
      />
      <StatusTag status={pending} />
    </PlanDialog>
  );
}
