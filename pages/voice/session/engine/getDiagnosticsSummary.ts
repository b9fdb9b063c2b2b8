import type { VoiceDiagnosticsSummary } from '#core/diagnostics/diagnosticsService.ts';
import type { VoiceState } from './state.ts';

const buckets: readonly (readonly [minutes: number, label: string])[] = [
  [1, '<1m'],
  [5, '1-5m'],
  [30, '5-30m'],
  [120, '30-120m'],
  [Number.POSITIVE_INFINITY, '>2h'],
];

/** What is told when people report that something went wrong. It names nobody. */
export function getDiagnosticsSummary({ getSnapshot, counts }: VoiceState, duration?: number): VoiceDiagnosticsSummary {
  const { status, participants, muted, deafened, screenSharing, screenShares, connectionQuality, errorCode } =
    getSnapshot();
  return {
    status,
    connected: status === 'connected' || status === 'reconnecting',
    muted,
    deafened,
    screenSharing,
    remoteScreenShareCount: screenShares.filter(({ isLocal }) => !isLocal).length,
    lastErrorCode: errorCode,
    connectionQuality,
    participantCount: participants.length,
    reconnectCount: counts.reconnects,
    joinAttemptCount: counts.joins,
    joinFailureCount: counts.failedJoins,
    deviceErrorCount: counts.deviceErrors,
    sessionDurationBucket:
      duration === undefined ? 'none' : buckets.find(([minutes]) => duration < minutes * 60_000)![1],
  };
}
