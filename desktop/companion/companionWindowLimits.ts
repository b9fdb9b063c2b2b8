interface Limits {
  minWidth: number;
  maxWidth: number;
  minHeight: number;
  maxHeight: number;
}

/** At most a third of the screen wide, and at least half of it high. */
export function companionWindowLimits(
  { width, height }: { width: number; height: number },
  preferredWidth = 1,
  preferredHeight = 1,
): Limits {
  const maxWidth = Math.max(1, Math.floor(width / 3));
  const maxHeight = Math.max(1, Math.floor(height));
  return {
    minWidth: Math.min(preferredWidth, maxWidth),
    maxWidth,
    minHeight: Math.min(maxHeight, Math.max(Math.ceil(maxHeight / 2), preferredHeight)),
    maxHeight,
  };
}

export const clamp = (value: number, least: number, most: number): number => Math.max(least, Math.min(value, most));
