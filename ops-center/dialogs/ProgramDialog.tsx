/*
 * Shows the rule of one program and a list of rights, each marked as not connected whatever the
 * program is. Name and rule are picked by program. The one action leads to the operations, with no
 * filter passed along.
 */
import { Button } from '#ui/controls/Button.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { usePlanning } from '../frame/planningContext.ts';
import { type Program, programNames } from '../plan/vocabulary.ts';
import { PlanDialog } from './PlanDialog.tsx';

/**
 * Each name is also the key of its text, and the order here is the order of the rows.
 */
const rights = ['membership', 'application', 'badge', 'goLive', 'monetization', 'reward', 'payout'] as const;

/** Who may take part in a program, and what it could give them. */
export function ProgramDialog({ program }: { program: Program }) {
  const { t, go } = usePlanning();
  return (
    <PlanDialog
      title={programNames[program]}
      actions={<Button onClick={() => go('operations')}>{t('openOperations')}</Button>}
    >
      <p>{t(`programRule.${program}`)}</p>
      <KeyValue rows={rights.map(right => ({ label: t(right), value: t('notConnected') }))} />
      <p className="planning-scope">{t('rightsScope')}</p>
    </PlanDialog>
  );
}
