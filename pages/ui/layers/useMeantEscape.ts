import { useRef } from 'react';

/** In characters. So much isn't soon written again. */
const longText = 80;

/**
 * Whether an Escape may take these texts with it. One may be meant for something else, as for a word or for the screen
 * reader; whoever presses again, and has written nothing since, means it.
 */
export function useMeantEscape(): (...texts: readonly string[]) => boolean {
  const spared = useRef<string>(undefined);
  return (...texts) => {
    const last = spared.current;
    spared.current = texts.join();
    return last === spared.current || texts.every(({ length }) => length <= longText);
  };
}

/** What somebody has written into a text: the rest still stands where it was. */
export function findWritten(before: string, now: string): string {
  const most = Math.min(before.length, now.length);
  let start = 0;
  while (start < most && before[start] === now[start]) start++;
  let end = 0;
  while (end < most - start && before.at(-1 - end) === now.at(-1 - end)) end++;
  return now.slice(start, now.length - end);
}
