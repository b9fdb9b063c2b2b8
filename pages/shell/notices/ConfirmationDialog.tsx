import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import type { ConfirmationProps } from './askToConfirm.ts';

export function ConfirmationDialog({ question, onAnswer, onClose }: ConfirmationProps) {
  const answer = (isConfirmed: boolean) => {
    onClose();
    onAnswer(isConfirmed);
  };
  return <ConfirmDialog open {...question} onConfirm={() => answer(true)} onClose={() => answer(false)} />;
}
