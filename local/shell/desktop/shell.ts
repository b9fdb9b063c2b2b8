/*
 * Records the links and paths that the host wants opened, and opens none of them.
 */
import type { Shell } from 'electron';
import { nameGaps } from '../namedGaps.ts';
import { record } from './records.ts';

export const shell = nameGaps('shell', {
  async openExternal(url: string) {
    record('shell.openExternal', url);
    // With SAY_LINKS set, the address is also printed, so a person can follow it by hand.
    if (process.env.SAY_LINKS) console.log(`Corvela opens this in your browser: ${url}`);
  },
  /** Answers an error text, which is empty on success. */
  async openPath(path: string) {
    record('shell.openPath', path);
    return '';
  },
} satisfies Partial<Shell>);
