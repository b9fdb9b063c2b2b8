import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import type { ConfirmationProps } from './askToConfirm.ts';

export function ConfirmationDialog({ question, onConfirm, onClose }: ConfirmationProps) {
  function confirm() {
    onConfirm();
    onClose();
  }
  return <ConfirmDialog open {...question} onConfirm={confirm} onClose={onClose} />;
}
