import './tint.css';

const tints = ['accent', 'sky', 'info', 'violet', 'rose', 'ember', 'warning', 'olive', 'success'] as const;

/** One of nine tints, always the same for the same person or place. Goes into `data-tint`. */
export function tintOf(seed: string): (typeof tints)[number] {
  let sum = 0;
  for (const letter of seed) sum = (sum * 31 + letter.codePointAt(0)!) >>> 0;
  return tints[sum % tints.length]!;
}
