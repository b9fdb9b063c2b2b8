import { useDeferredValue, useEffect } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { unsavedWork } from './unsavedWork.ts';

/** Keeps what somebody has typed while its editor is open. Undefined as soon as there is nothing left to save. */
export function useUnsavedWork(id: string, work: object | undefined): void {
  const shell = useShell();
  const { keep, forget } = shell.use(unsavedWork);
  // A product with hundreds of variants may be written down after the letter that somebody types.
  const written = useDeferredValue(work);
  useEffect(() => {
    if (written) keep(id, written);
    else forget(id);
  }, [keep, forget, id, written]);
  useEffect(
    () => () => {
      // Whoever leaves an editor has been asked. Nobody is when their sign-in ends.
      if (!shell.hasEnded) forget(id);
    },
    [shell, forget, id],
  );
}
