import { isChoosable, readCombination, showCombination } from '#shell/keyboard/keyCombination.ts';

/** What was pressed, as the host registers it with the system: "CommandOrControl+Shift+C". Empty if it can't be taken. */
export function readAccelerator(event: KeyboardEvent): string {
  const combination = readCombination(event);
  if (!isChoosable(combination) || combination === 'Escape') return '';
  return combination.replace(/^(Control|Meta)\b/, 'CommandOrControl');
}

export const showAccelerator = (accelerator: string): string =>
  showCombination(accelerator.replace('CommandOrControl', 'Control'));
