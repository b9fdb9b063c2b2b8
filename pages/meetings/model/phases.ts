/** Each phase with those that may follow it. Staying in one is always allowed. */
const following = {
  idle: ['prejoin'],
  prejoin: ['idle', 'waiting', 'token-loading', 'failed', 'ended'],
  waiting: ['prejoin', 'token-loading', 'failed', 'ended'],
  'token-loading': ['prejoin', 'waiting', 'connecting', 'failed', 'ended'],
  connecting: ['connected', 'reconnecting', 'disconnected', 'failed', 'ended'],
  connected: ['reconnecting', 'disconnected', 'failed', 'ended'],
  reconnecting: ['token-loading', 'connected', 'disconnected', 'failed', 'ended'],
  disconnected: ['idle', 'prejoin', 'token-loading', 'reconnecting', 'failed', 'ended'],
  ended: ['idle', 'prejoin'],
  failed: ['idle', 'prejoin', 'token-loading', 'reconnecting', 'ended'],
} as const;

export type MeetingPhase = keyof typeof following;

export const mayFollow = (phase: MeetingPhase, next: MeetingPhase): boolean =>
  phase === next || (following[phase] as readonly MeetingPhase[]).includes(next);
