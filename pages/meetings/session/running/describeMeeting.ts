import type { MeetingState } from './meetingState.ts';

const buckets: readonly (readonly [seconds: number, label: string])[] = [
  [1, '<1s'],
  [3, '1-3s'],
  [10, '3-10s'],
  [Number.POSITIVE_INFINITY, '>10s'],
];

/** What is told when people report that something went wrong. It names neither the meeting nor anybody in it. */
export function describeMeeting({ getSnapshot, history }: MeetingState) {
  const { joinMs, reconnects, failure } = history;
  return {
    phase: getSnapshot().phase,
    providerRegion: 'unknown',
    lastJoinLatencyBucket: joinMs === undefined ? 'none' : buckets.find(([seconds]) => joinMs < seconds * 1000)![1],
    reconnectCount: reconnects,
    lastFailureDomain: failure ?? 'none',
  };
}
