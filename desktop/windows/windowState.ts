import { readFileSync } from 'node:fs';
import { type BrowserWindow, type Display, type Rectangle, type Size, screen } from 'electron';
import { isRecord } from '../contract/exchanges/reader.ts';
import { writeFileAtomically } from '../files/atomicFile.ts';
import { DESKTOP_APP_CONFIG } from '../start/appConfig.ts';

export interface WindowState extends Rectangle {
  isMaximized: boolean;
}

const { minWidth, minHeight } = DESKTOP_APP_CONFIG.window;
const leastVisible = 120;

/**
 * As much of a size as fits on every one of the displays. Laptops that enlarge everything have little room: the window's
 * lower edge, where people write, would lie behind the taskbar.
 */
export const fitOn = (displays: Pick<Display, 'workArea'>[], { width, height }: Size): Size => ({
  width: Math.min(width, ...displays.map(({ workArea }) => workArea.width)),
  height: Math.min(height, ...displays.map(({ workArea }) => workArea.height)),
});

/** The smallest that somebody can make the window. */
export const leastSize = (): Size => fitOn(screen.getAllDisplays(), { width: minWidth, height: minHeight });

/** Null when the file can't be read or tells of a place that no display shows any more. */
export function loadWindowState(file: string, workAreas: Rectangle[]): WindowState | null {
  try {
    const state = normalizeWindowState(JSON.parse(readFileSync(file, 'utf8')));
    if (!state || !isWindowStateVisible(state, workAreas)) return null;
    return isLargerThan(workAreas, state) ? { ...state, ...fitOnNearest(state) } : state;
  } catch {
    // A first start has no file, and a broken one is worth no more than the default place.
    return null;
  }
}

/** A window that was left on a large display would hide its buttons and the line in which people write on a small one. */
function isLargerThan(areas: Rectangle[], { width, height }: Size): boolean {
  const span = (start: 'x' | 'y', length: 'width' | 'height') =>
    Math.max(...areas.map(area => area[start] + area[length])) - Math.min(...areas.map(area => area[start]));
  return width > span('x', 'width') || height > span('y', 'height');
}

/** Moves a place only as far as it has to be moved. */
function fitOnNearest(place: Rectangle): Rectangle {
  const display = screen.getDisplayMatching(place);
  const { workArea } = display;
  const { width, height } = fitOn([display], place);
  const x = Math.max(workArea.x, Math.min(place.x, workArea.x + workArea.width - width));
  const y = Math.max(workArea.y, Math.min(place.y, workArea.y + workArea.height - height));
  return { x, y, width, height };
}

/** Numbers may have been stored as texts. */
export function normalizeWindowState(value: unknown): WindowState | null {
  if (!isRecord(value)) return null;
  const [width = 0, height = 0, x = 0, y = 0] = [value.width, value.height, value.x, value.y].map(Number);
  if (![width, height, x, y].every(Number.isFinite)) return null;
  const least = leastSize();
  return {
    width: Math.max(least.width, Math.round(width)),
    height: Math.max(least.height, Math.round(height)),
    x: Math.round(x),
    y: Math.round(y),
    isMaximized: Boolean(value.isMaximized),
  };
}

export function isWindowStateVisible(state: Rectangle, workAreas: Rectangle[]): boolean {
  const overlap = (start: number, length: number, otherStart: number, otherLength: number) =>
    Math.min(start + length, otherStart + otherLength) - Math.max(start, otherStart);
  return workAreas.some(
    area =>
      overlap(state.x, state.width, area.x, area.width) >= leastVisible &&
      overlap(state.y, state.height, area.y, area.height) >= leastVisible,
  );
}

/** Windows leaves a hidden window where a display was that somebody has unplugged. It comes up on one that is there. */
export function bringIntoView(window: BrowserWindow) {
  const bounds = window.getBounds();
  const workAreas = screen.getAllDisplays().map(display => display.workArea);
  if (isWindowStateVisible(bounds, workAreas)) return;
  const isMaximized = window.isMaximized();
  if (isMaximized) window.unmaximize();
  window.setBounds(fitOnNearest(window.getBounds()));
  if (isMaximized) window.maximize();
}

/** In full screen, what was saved before stays; also when minimised, as such a window never counts as maximised. */
export function persistWindowState(window: BrowserWindow, file: string, isMaximized: boolean) {
  if (window.isDestroyed() || window.isFullScreen() || window.isMinimized()) return;
  const { width, height, x, y } = window.isMaximized() ? window.getNormalBounds() : window.getBounds();
  const least = leastSize();
  const state = { width: Math.max(least.width, width), height: Math.max(least.height, height), x, y, isMaximized };
  try {
    writeFileAtomically(file, JSON.stringify(state, null, 2));
  } catch (error) {
    console.warn('The place of the window could not be saved:', error);
  }
}
