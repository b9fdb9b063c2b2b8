/**
 * Decides when a hover card is closed, pending or open, from pointer, focus and key inputs, and
 * tells one listener of each change. Entering the chip makes it pending and starts the opening
 * delay, while focus and a long press open it at once. Leaving an open card starts a short grace,
 * which entering the chip or the card cancels. All inputs share one timer and two flags for where
 * the pointer is, so a new wait replaces the one before.
 */
export interface Timers<Handle> {
  set(action: () => void, milliseconds: number): Handle;
  clear(handle: Handle): void;
}

type HoverCardPhase = 'closed' | 'pending' | 'open';

export interface HoverCardMachine {
  readonly phase: HoverCardPhase;
  /** A later listener takes the place of the earlier one. */
  subscribe(listener: (phase: HoverCardPhase) => void): void;
  pointerEnterChip(): void;
  pointerLeaveChip(): void;
  pointerEnterCard(): void;
  pointerLeaveCard(): void;
  focus(): void;
  blur(): void;
  longPress(): void;
  escape(): void;
  reset(): void;
}

export const hoverCardOpenDelay = 350;
const closeGrace = 120;

/** When a card beside a word opens and closes: it waits for a resting pointer, and lets the pointer cross over to it. */
export function hoverCardMachine<Handle>({ set, clear }: Timers<Handle>): HoverCardMachine {
  let phase: HoverCardPhase = 'closed';
  let listener = (_: HoverCardPhase) => {};
  // Wrapped in an object, so that a handle which is itself falsy, such as 0, still counts as a
  // running timer.
  let timer: { readonly handle: Handle } | undefined;
  let isOverChip = false;
  let isOverCard = false;

  function stopTimer() {
    if (timer) clear(timer.handle);
    timer = undefined;
  }
  function startTimer(milliseconds: number, action: () => void) {
    stopTimer();
    timer = { handle: set(action, milliseconds) };
  }
  function enter(next: HoverCardPhase) {
    if (next === phase) return;
    // The phase is set before the listener runs, so a listener that reads it sees the new one.
    phase = next;
    listener(next);
  }
  function jumpTo(next: HoverCardPhase) {
    stopTimer();
    enter(next);
  }
  function closeSoon() {
    stopTimer();
    if (isOverChip || isOverCard || phase === 'closed') return;
    // The flags are looked at again when the time is up, and the card stays if the pointer is on
    // either part.
    startTimer(closeGrace, () => !isOverChip && !isOverCard && enter('closed'));
  }
  function reset() {
    isOverChip = false;
    isOverCard = false;
    jumpTo('closed');
  }

  return {
    get phase() {
      return phase;
    },
    subscribe(next) {
      listener = next;
    },
    pointerEnterChip() {
      isOverChip = true;
      stopTimer();
      if (phase === 'open') return;
      enter('pending');
      startTimer(hoverCardOpenDelay, () => isOverChip && enter('open'));
    },
    pointerLeaveChip() {
      isOverChip = false;
      // A pending card has nothing to cross over to, so it closes without the grace.
      if (phase === 'pending') jumpTo('closed');
      else closeSoon();
    },
    pointerEnterCard() {
      isOverCard = true;
      stopTimer();
    },
    pointerLeaveCard() {
      isOverCard = false;
      closeSoon();
    },
    focus: () => jumpTo('open'),
    longPress: () => jumpTo('open'),
    blur() {
      // Focus may leave because somebody went to the card with the pointer; leaving the card
      // closes it then.
      if (!isOverCard) jumpTo('closed');
    },
    escape: reset,
    reset,
  };
}
