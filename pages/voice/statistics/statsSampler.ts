import { type Baseline, measureStats, type StatsRequest } from './measureStats.ts';
import type { MediaStatsSample } from './mediaStatsSample.ts';

export interface StatsSampler {
  /** `key` names the track. An absent report gives a sample without figures. */
  sample(key: string, request: StatsRequest): MediaStatsSample;
  forget(key: string): void;
  reset(): void;
}

/** Remembers the last report of each track, since rates are differences. Of too many tracks it forgets the oldest. */
export function createStatsSampler(maxTracks = 32): StatsSampler {
  const tracks = new Map<string, { readonly ordinal: number; baseline: Baseline | undefined }>();
  let seen = 0;

  return {
    sample(key, request) {
      const track = tracks.get(key) ?? { ordinal: ++seen, baseline: undefined };
      tracks.delete(key);
      tracks.set(key, track);
      if (tracks.size > maxTracks) tracks.delete(tracks.keys().next().value!);
      const { sample, baseline } = measureStats(request, track.baseline);
      track.baseline = baseline;
      return { connectionOrdinal: track.ordinal, ...sample };
    },
    forget: key => void tracks.delete(key),
    reset() {
      tracks.clear();
      seen = 0;
    },
  };
}
