import type { Shell } from '#shell/kernel/shell.ts';

const readingMs = 4_000;

/**
 * Ends what tells of a call once people have had the time to read it, which nobody does while the window lies behind
 * others. The answer takes that back.
 */
export function afterReading({ attention }: Pick<Shell, 'attention'>, end: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  function look(): void {
    if (attention.getSnapshot().isWindowFocused) timer ??= setTimeout(finish, readingMs);
  }
  function finish(): void {
    stop();
    end();
  }
  function stop(): void {
    leave();
    clearTimeout(timer);
  }
  const leave = attention.subscribe(look);
  look();
  return stop;
}
