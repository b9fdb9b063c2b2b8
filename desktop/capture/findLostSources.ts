import { release } from 'node:os';

/** Until this build of Windows the engine only counts displays. */
const firstThatNamesThem = 26_100;

/**
 * The sources that show nothing, or another display, once one is gone. `displayIds` tells which display each of them shows,
 * in the system's order: where they are only counted, each behind the missing one would show its neighbour.
 */
export function findLostSources(
  displayIds: ReadonlyMap<string, string>,
  goneId: string,
  system = { platform: process.platform as string, release: release() },
): string[] {
  const isCounted = system.platform === 'win32' && Number(system.release.split('.')[2]) < firstThatNamesThem;
  const at = [...displayIds.values()].indexOf(goneId);
  return at < 0 ? [] : [...displayIds.keys()].slice(at, isCounted ? undefined : at + 1);
}
