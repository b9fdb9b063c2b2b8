import type { Shell } from '#shell/kernel/shell.ts';
import { directoryCount } from '../../shares/directoryCount.ts';
import { liveNowResults } from './createLiveNowResults.ts';

/** After the person has joined, left or hidden a community, or brought it back: also beside the way to Live Now. */
export function refreshStreams({ use }: Pick<Shell, 'use'>): void {
  void use(liveNowResults).refresh();
  void use(directoryCount).refresh();
}
