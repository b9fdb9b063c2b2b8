/** From here on, counted from the start of a break, everybody may skip an ad in a stream. */
export const IN_STREAM_SKIP_DELAY_MS = 5_000;
