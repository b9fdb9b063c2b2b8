/*
 * Asks for a yes before an opened plan file is saved over the current plan. It tells how many
 * records and budget drafts the file brings, so that the reader can judge it first. Only the
 * primary button saves; cancelling closes the dialog and leaves the plan alone.
 */
import { useState } from 'react';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { usePlanning } from '../frame/planningContext.ts';
import { changes } from '../plan/changes.ts';
import type { OpenedPlan } from '../plan/planFile.ts';
import { PlanDialog } from './PlanDialog.tsx';

/** Asks before the plan of a file takes the place of the one that is there. */
export function ImportDialog({ opened }: { opened: OpenedPlan }) {
  const { t, locale, save, show } = usePlanning();
  const texts = useUiTexts();
  // It never goes back to false: after a failed save the notice stays until the dialog closes.
  const [isRefused, setRefused] = useState(false);
  function replace() {
    // A save that fails returns early, so the dialog stays open for another try and no success is
    // announced.
    if (!save(opened, changes.imported)) return setRefused(true);
    show(null);
    pushToast(t('planOpened'), 'success');
  }
  return (
    <PlanDialog
      title={t('reviewImport')}
      actions={
        <>
          {isRefused && (
            <Notice tone="danger" icon="warning">
              {t('notKept')}
            </Notice>
          )}
          <Button onClick={() => show(null)}>{texts.cancel}</Button>
          <Button kind="primary" onClick={replace}>
            {t('replacePlan')}
          </Button>
        </>
      }
    >
      <p>
        {t('importScope', {
          records: writeNumber(opened.records.length, locale),
          budgets: writeNumber(opened.budgetDrafts.length, locale),
        })}
      </p>
    </PlanDialog>
  );
}
