import type { Clipboard } from 'electron';
import { nameGaps } from '../namedGaps.ts';

let text = '';

/** Shared by everything in this process, and by nothing outside it. */
export const clipboard = nameGaps('clipboard', {
  readText: async () => text,
  async writeText(written: string) {
    text = written;
  },
} satisfies Partial<Clipboard>);
