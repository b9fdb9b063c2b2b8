import type { Closing, ClosingWish } from '#contract/exchanges/windowExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';

/** Answers whether the window may close. */
type Question = (closing: Closing) => Promise<boolean>;

const questions = new Set<Question>();
const isNeeded = createStore(false);
/** Whether something goes on in the window that would end with it, as a call. */
export const isWindowNeeded: ReadableStore<boolean> = isNeeded;
let isAsking = false;
/** Whether somebody wants to close the window, and is asked about it. */
export const isClosingAsked = (): boolean => isAsking;
let stopListening: (() => void) | undefined;

/**
 * Asked whenever the window is about to close, by its button, the system or the tray, until the answer is called. The
 * window stays unless the question's answer is yes.
 */
export function askBeforeClosing(question: Question): () => void {
  questions.add(question);
  isNeeded.set(true);
  if (questions.size === 1) {
    stopListening = bridge()?.closing?.onAsked(askAll);
    tellHost('ask');
  }
  return () => {
    if (!questions.delete(question) || questions.size > 0) return;
    isNeeded.set(false);
    stopListening?.();
    tellHost('free');
  };
}

async function askAll(closing: Closing) {
  // Otherwise the host takes this page for one that hangs.
  tellHost('ask');
  if (isAsking) return;
  isAsking = true;
  try {
    // A meeting goes on in a voice room and knows more of it: what began last asks first, and ends the other with it.
    for (const mayClose of [...questions].reverse()) if (questions.has(mayClose) && !(await mayClose(closing))) return;
    tellHost('close');
    // Hidden, the page lives on, and what it still has to ask with it.
    if (closing !== 'end' && questions.size > 0) tellHost('ask');
  } finally {
    isAsking = false;
  }
}

function tellHost(wish: ClosingWish) {
  bridge()
    ?.closing?.wish(wish)
    .catch(error => loggingService.logWarn('The host did not hear about the closing.', { wish, error }, 'window'));
}
