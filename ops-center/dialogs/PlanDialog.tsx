/*
 * Wraps the shared Dialog with what the planning dialogs have in common. It is open whenever it is
 * drawn; closing means show(null), which takes it away. The caller's props are spread first, so
 * the fixed ones win.
 */
import type { ReactNode } from 'react';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { usePlanning } from '../frame/planningContext.ts';
import './PlanDialog.css';

interface PlanDialogProps {
  title: string;
  size?: 'm' | 'l';
  ignoresPressBeside?: boolean;
  actions?: ReactNode;
  children: ReactNode;
}

/** The frame of every dialog here: it says that it only plans. */
export function PlanDialog(props: PlanDialogProps) {
  const { t, show } = usePlanning();
  return (
    <Dialog
      {...props}
      open
      kicker={t('planningOnly')}
      closeLabel={t('closeDialog')}
      className="planning-dialog"
      onClose={() => show(null)}
    />
  );
}
