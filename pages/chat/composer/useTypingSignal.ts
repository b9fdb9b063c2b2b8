import { useEffect, useRef, useState } from 'react';

interface TypingHandlers {
  onStart(): void;
  onStop(): void;
}

export interface TypingSignal {
  /** With every change of the text. */
  edit(text: string): void;
  stop(): void;
}

/** Tells others that somebody is writing: not with every key, and no longer once they pause. */
function createTypingSignal({ onStart, onStop }: TypingHandlers): TypingSignal {
  let toldAt: number | undefined;
  let pause: ReturnType<typeof setTimeout> | undefined;

  function stop(): void {
    clearTimeout(pause);
    if (toldAt === undefined) return;
    toldAt = undefined;
    onStop();
  }

  return {
    stop,
    edit(text) {
      if (!text.trim()) return stop();
      const now = Date.now();
      if (toldAt === undefined || now - toldAt > 1_400) {
        toldAt = now;
        onStart();
      }
      clearTimeout(pause);
      pause = setTimeout(stop, 2_400);
    },
  };
}

export function useTypingSignal(handlers: TypingHandlers): TypingSignal {
  const latest = useRef(handlers);
  useEffect(() => {
    latest.current = handlers;
  });
  const [signal] = useState(() =>
    createTypingSignal({ onStart: () => latest.current.onStart(), onStop: () => latest.current.onStop() }),
  );
  useEffect(() => signal.stop, [signal]);
  return signal;
}
