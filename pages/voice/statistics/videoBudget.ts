export interface VideoBudgetInputs {
  readonly availableKbps: number | null | undefined;
  /** What the voice needs at all times. */
  readonly microphoneReserveKbps: number;
  readonly systemAudioKbps: number | null | undefined;
  readonly retransmissionKbps: number | null | undefined;
}

/** What the network leaves for a shared screen. Null while nobody has measured the network. */
export function estimateVideoBudget({
  availableKbps,
  microphoneReserveKbps,
  systemAudioKbps,
  retransmissionKbps,
}: VideoBudgetInputs): number | null {
  if (typeof availableKbps !== 'number') return null;
  const taken = microphoneReserveKbps + (systemAudioKbps ?? 0) + (retransmissionKbps ?? 0);
  return Math.max(0, availableKbps - taken);
}
