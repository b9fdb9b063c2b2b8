import type { ComponentProps } from 'react';
import type { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import type { Shell } from '../kernel/shell.ts';

type Question = Pick<ComponentProps<typeof ConfirmDialog>, 'title' | 'body' | 'verb' | 'refusal' | 'tone'>;

/** Asks the person before something that can't be undone. */
export function askToConfirm({ dialogs }: Pick<Shell, 'dialogs'>, question: Question): Promise<boolean> {
  return new Promise(resolve => {
    const load = async () => (await import('./ConfirmationDialog.tsx')).ConfirmationDialog;
    dialogs.open(load, { question, onAnswer: resolve });
  });
}

export interface ConfirmationProps {
  question: Question;
  onAnswer(isConfirmed: boolean): void;
  onClose(): void;
}
