/** 724 seconds are "12:04", 3,725 are "1:02:05". */
export function writeDuration(seconds: number): string {
  // A recording whose length is not known yet reports NaN.
  const whole = Math.max(0, Math.floor(seconds)) || 0;
  const parts = [Math.floor(whole / 3600), Math.floor(whole / 60) % 60, whole % 60];
  const shown = parts[0] === 0 ? parts.slice(1) : parts;
  return shown.map((part, at) => (at === 0 ? `${part}` : `${part}`.padStart(2, '0'))).join(':');
}
