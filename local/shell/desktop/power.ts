/*
 * Offers an emitter for power events and keeps count of sleep blockers, without asking the system
 * to stay awake.
 */
import type { PowerSaveBlocker } from 'electron';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';

export const powerMonitor = nameGaps(
  'powerMonitor',
  new KnownEvents('powerMonitor', ['suspend', 'resume', 'shutdown']),
);

const blocks = new Set<number>();
let started = 0;

export const powerSaveBlocker = nameGaps('powerSaveBlocker', {
  start(_kind: 'prevent-app-suspension' | 'prevent-display-sleep') {
    // Numbers start at 1 and aren't used again after a stop, so an old id can't match a later
    // block.
    blocks.add(++started);
    return started;
  },
  stop: (id: number) => blocks.delete(id),
  isStarted: (id: number) => blocks.has(id),
} satisfies Partial<PowerSaveBlocker>);
