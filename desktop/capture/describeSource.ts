import type { DesktopCapturerSource, Display } from 'electron';
import type { SourceDimensions } from '../contract/exchanges/captureExchanges.ts';

type Source = Pick<DesktopCapturerSource, 'id' | 'name' | 'display_id'>;

const longestName = 160;
const largestScale = 8;
const longestSide = 32_768;

/** Windows have no display of their own, and the system may not say which one a screen is. */
function displayOf({ id, display_id }: Source, displays: Display[]): Display | undefined {
  return id.startsWith('screen:') ? displays.find(display => String(display.id) === display_id.trim()) : undefined;
}

/** Names a display by where it stands: the system calls all of them the same, in its own language. */
export function labelScreenCaptureSource(source: Source, displays: Display[], primaryDisplayId: number): string {
  const name = sanitizeScreenCaptureName(source.name);
  const display = displayOf(source, displays);
  if (display) {
    const inOrder = displays.toSorted((a, b) => a.bounds.x - b.bounds.x || a.bounds.y - b.bounds.y);
    const { width, height } = display.size;
    const label = `Display ${inOrder.indexOf(display) + 1} (${width}×${height})`;
    return display.id === primaryDisplayId ? `${label} · Primary` : label;
  }
  const isAll = source.id.startsWith('screen:') && displays.length > 1 && isGenericEntireScreenName(name);
  return isAll ? `All displays (${displays.length})` : name;
}

const isGenericEntireScreenName = (name: string) => /^(?:screen$|entire screen|tüm ekran|tum ekran)/i.test(name.trim());

const sanitizeScreenCaptureName = (name: string) =>
  name
    .replaceAll(/[\s\p{Cc}]+/gu, ' ')
    .trim()
    .slice(0, longestName) || 'Untitled source';

/** How many pixels a whole screen has. */
export function getScreenCaptureSourceDimensions(source: Source, displays: Display[]): SourceDimensions | undefined {
  const display = displayOf(source, displays);
  if (!display || !(display.scaleFactor > 0) || display.scaleFactor > largestScale) return undefined;
  const width = Math.round(display.size.width * display.scaleFactor);
  const height = Math.round(display.size.height * display.scaleFactor);
  return [width, height].every(side => side >= 1 && side <= longestSide) ? { width, height } : undefined;
}
