/** Milliseconds. */
export const shortestTime = 6_000;
const timeForGiver = 2_500;
/** As slow readers need it who also follow the stream. */
const timeForLetter = 75;

/** How long a gift stands on the picture. */
export const readingTime = (message: string | null = null): number =>
  Math.max(shortestTime, timeForGiver + (message?.length ?? 0) * timeForLetter);
