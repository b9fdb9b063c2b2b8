/** How far a film's own clock may run ahead of ours without being a jump, in seconds. */
const tolerance = 0.35;

/**
 * Counts the seconds that somebody really watches: jumping forward and playing faster than life add nothing. Times are
 * seconds; the threshold is five of them, or half of a shorter clip.
 */
export function createWatchTime(clipSeconds: number) {
  const threshold = Math.min(5, clipSeconds / 2);
  let watched = 0;
  let last: { position: number; clock: number } | undefined;
  return {
    follow(position: number, clock: number): void {
      const gain = last ? position - last.position : 0;
      const elapsed = last ? clock - last.clock : 0;
      if (gain > 0 && gain <= elapsed + tolerance) watched += Math.min(gain, elapsed);
      last = { position, clock };
    },
    /** The next position says nothing about what was seen before it. */
    rest(): void {
      last = undefined;
    },
    isMeaningful: (): boolean => watched >= threshold,
  };
}
