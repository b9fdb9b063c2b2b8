/*
 * Shows one observation for reading only, with its stage and number in the title and the rest as
 * rows of Facts. Codes and days are turned into the reader's language on the way, while source and
 * evidence appear just as they were stored. Empty evidence is left to Facts, which writes its own
 * text for a missing value.
 */
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { valueKindNames, writeDay } from '../frame/names.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { StatusTag } from '../frame/StatusTag.tsx';
import type { AggregateObservation } from '../plan/observations.ts';
import { displaySeedRecord } from '../plan/seeds.ts';
import { Facts } from './Facts.tsx';
import { PlanDialog } from './PlanDialog.tsx';

/** All that somebody has noted with a number. */
export function ObservationDetail({ observation }: { observation: AggregateObservation }) {
  const { t, locale } = usePlanning();
  const { stage, value, kind, source, periodStart, periodEnd, status, evidence } = observation;
  // Only the owner is taken from the worded copy, because it may hold a stored mark in place of a
  // name that somebody typed.
  const { owner } = displaySeedRecord(observation, t);
  return (
    <PlanDialog title={`${t(`growth.${stage}`)} · ${writeNumber(value, locale)}`} size="l">
      <p className="planning-scope">
        <StatusTag status={status} />
      </p>
      <Facts
        rows={[
          { label: t('valueType'), value: t(valueKindNames[kind]) },
          { label: t('evidenceSource'), value: source },
          { label: t('periodStart'), value: writeDay(periodStart, locale) },
          { label: t('periodEnd'), value: writeDay(periodEnd, locale) },
          { label: t('reviewer'), value: owner, isWide: true },
          { label: t('observationEvidence'), value: evidence, isWide: true },
        ]}
      />
    </PlanDialog>
  );
}
