import { quickLock } from '../gates/quickLock.ts';
import { service } from '../kernel/service.ts';
import type { Shell } from '../kernel/shell.ts';
import { type ShortcutAction, shortcutService } from './shortcutService.ts';

/** Provided by the voice rooms. Neither does anything while the person is in none. */
export const voiceKeys = service<{ toggleMute(): void; toggleDeafen(): void }>('voiceKeys', {
  toggleMute() {},
  toggleDeafen() {},
});

/** Provided by the communities: opens the next or the previous channel. Answers whether people are in one. */
export const stepThroughChannels = service<(shell: Shell, offset: number) => boolean>(
  'stepThroughChannels',
  () => false,
);

const isInDialog = (target: EventTarget | null) =>
  target instanceof Element && target.closest('[role="dialog"], [role="alertdialog"]') !== null;

/** Only with Ctrl or Cmd does a key never write, and arrows have no way to go in a message that nobody has begun. */
function mayWrite({ target, key, ctrlKey, metaKey }: KeyboardEvent): boolean {
  if (ctrlKey || metaKey || !shortcutService.isEditableTarget(target)) return false;
  return !(target instanceof HTMLTextAreaElement && !target.value && key.startsWith('Arrow'));
}

function readListStep(event: KeyboardEvent): 1 | -1 | undefined {
  if (event.defaultPrevented || mayWrite(event) || isInDialog(event.target)) return undefined;
  if (shortcutService.matchesEvent('nextChannel', event)) return 1;
  return shortcutService.matchesEvent('previousChannel', event) ? -1 : undefined;
}

/**
 * Hears the keys that lead from what is open to what stands beside it in a list: on by one, or back. `go` answers
 * whether there is such a list. The answer ends this.
 */
export function followListSteps(go: (step: 1 | -1) => boolean): () => void {
  function answer(event: KeyboardEvent) {
    const step = readListStep(event);
    if (!step || !(event.repeat || go(step))) return;
    event.preventDefault();
    event.stopPropagation();
  }
  // A message would take an arrow for its own, whatever else is held.
  const answerInMessage = (event: KeyboardEvent) => event.target instanceof HTMLTextAreaElement && answer(event);
  window.addEventListener('keydown', answerInMessage, true);
  window.addEventListener('keydown', answer);
  return () => {
    window.removeEventListener('keydown', answerInMessage, true);
    window.removeEventListener('keydown', answer);
  };
}

/**
 * Does what the shortcuts say, wherever the focus is. Escape belongs to the layers. Whoever has a use for a key of its
 * own answers it first and prevents its default. Answers the function that ends this.
 */
export function followWindowKeys(shell: Shell): () => void {
  const stopSteps = followListSteps(step => shell.use(stepThroughChannels)(shell, step));
  const answers: Record<Exclude<ShortcutAction, 'escape' | 'previousChannel' | 'nextChannel'>, () => void> = {
    commandPalette: shell.overlays.openPalette,
    voiceMute: () => shell.use(voiceKeys).toggleMute(),
    voiceDeafen: () => shell.use(voiceKeys).toggleDeafen(),
    lockApp: shell.use(quickLock).lock,
  };

  function onKeyDown(event: KeyboardEvent) {
    if (event.defaultPrevented || mayWrite(event)) return;
    for (const [action, answer] of Object.entries(answers)) {
      if (!shortcutService.matchesEvent(action as ShortcutAction, event)) continue;
      event.preventDefault();
      if (!event.repeat) answer();
    }
  }
  window.addEventListener('keydown', onKeyDown);
  return () => {
    stopSteps();
    window.removeEventListener('keydown', onKeyDown);
  };
}
