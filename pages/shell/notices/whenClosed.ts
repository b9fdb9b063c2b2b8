import type { Shell } from '../kernel/shell.ts';

/** Waits until the dialog that was opened last is closed again. */
export function whenClosed({ dialogs }: Pick<Shell, 'dialogs'>): Promise<void> {
  const opened = dialogs.getSnapshot().at(-1)!;
  return new Promise(resolve => {
    const stop = dialogs.subscribe(open => {
      if (open.includes(opened)) return;
      stop();
      resolve();
    });
  });
}
