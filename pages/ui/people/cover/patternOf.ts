const patterns = ['arcs', 'hills', 'beads', 'roofs'] as const;

/** One of four patterns, always the same for the same place. It goes with each of the six tints. */
export function patternOf(seed: string): (typeof patterns)[number] {
  let sum = 0;
  for (const letter of seed) sum = (sum * 33 + letter.codePointAt(0)!) >>> 0;
  return patterns[(sum >>> 3) % patterns.length]!;
}
