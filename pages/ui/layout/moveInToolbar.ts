import type { KeyboardEvent } from 'react';

/** The arrow keys lead from button to button of a toolbar, and round at its ends. */
export function moveInToolbar(event: KeyboardEvent): void {
  const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
  const buttons = Array.from(event.currentTarget.querySelectorAll<HTMLElement>('button:not(:disabled)'));
  const from = buttons.indexOf(event.target as HTMLElement);
  if (!step || from < 0 || event.altKey || event.ctrlKey || event.metaKey) return;
  event.preventDefault();
  buttons.at((from + step) % buttons.length)!.focus();
}
