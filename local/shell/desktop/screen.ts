/*
 * Keeps the displays that Chromium reported last and answers questions of place from that list.
 * Until look has filled it, getAllDisplays gives an empty list and the other getters throw, since
 * they all start from the primary display.
 */
import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { Display, Point, Rectangle, Screen } from 'electron';
import type { Chromium } from '../chromium/Chromium.ts';
import type { ElectronPart } from '../ElectronPart.ts';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';

/**
 * The area that two rectangles share. Each side is held at 0 or more, as two negative sides would
 * multiply to a positive area for rectangles that lie apart.
 */
const overlap = (a: Rectangle, b: Rectangle) =>
  Math.max(0, Math.min(a.x + a.width, b.x + b.width) - Math.max(a.x, b.x)) *
  Math.max(0, Math.min(a.y + a.height, b.y + b.height) - Math.max(a.y, b.y));

/**
 * How far a point is from the nearest edge, and 0 inside. For x = 2000 and a display from 0 to
 * 1920, the horizontal part is max(-2000, 0, 80) = 80.
 */
const distance = ({ x, y }: Point, { x: left, y: top, width, height }: Rectangle) =>
  Math.hypot(Math.max(left - x, 0, x - left - width), Math.max(top - y, 0, y - top - height));

class ElectronScreen extends KnownEvents implements ElectronPart<Screen> {
  #displays: Display[] = [];

  constructor() {
    super('screen', ['display-added', 'display-removed', 'display-metrics-changed']);
  }

  getAllDisplays() {
    // A copy, so that a caller who sorts or empties it leaves the order here intact.
    return [...this.#displays];
  }

  getPrimaryDisplay() {
    // The primary display is the first one because look sorts it there.
    const [display] = this.#displays;
    if (!display) throw new Error("The 'screen' module can't be used before the app 'ready' event");
    return display;
  }

  getDisplayMatching(bounds: Rectangle) {
    const primary = this.getPrimaryDisplay();
    // Only a larger overlap replaces the best so far, so a tie, or bounds that touch no display,
    // leaves the primary one.
    return this.#displays.reduce(
      (best, display) => (overlap(display.bounds, bounds) > overlap(best.bounds, bounds) ? display : best),
      primary,
    );
  }

  getDisplayNearestPoint(point: Point) {
    const primary = this.getPrimaryDisplay();
    return this.#displays.reduce(
      (best, display) => (distance(point, display.bounds) < distance(point, best.bounds) ? display : best),
      primary,
    );
  }

  /** No pointer is known here. */
  getCursorScreenPoint(): Point {
    const { x, y, width, height } = this.getPrimaryDisplay().bounds;
    // The middle of the primary display serves instead: 960, 540 for one of 1920 by 1080 at 0, 0.
    return { x: x + Math.round(width / 2), y: y + Math.round(height / 2) };
  }

  async look(chromium: Chromium) {
    const before = new Map(this.#displays.map(display => [display.id, display]));
    const screens = await chromium.screens();
    // True counts as 1, so the primary screen sorts first and the others keep their order. The
    // list is replaced before any event, so a listener that asks for the displays gets the new
    // ones.
    this.#displays = screens.toSorted((a, b) => Number(b.isPrimary) - Number(a.isPrimary)).map(toDisplay);
    for (const display of this.#displays) {
      const known = before.get(display.id);
      if (!known && before.size) this.emit('display-added', {}, display);
      else if (known && JSON.stringify(known) !== JSON.stringify(display)) {
        // Each look builds new objects, so displays are compared by their content; by identity,
        // each known one would seem changed.
        this.emit('display-metrics-changed', {}, display, ['bounds', 'workArea']);
      }
      before.delete(display.id);
    }
    // Displays found again were deleted from the map above, so what is left is gone.
    for (const display of before.values()) this.emit('display-removed', {}, display);
  }
}
nameGaps('screen', ElectronScreen.prototype);

export const screen = new ElectronScreen();

/**
 * Bounds cover the whole screen, while workArea is the part left for windows. The id arrives as
 * text and becomes a number here, the form in which look compares it.
 */
function toDisplay(screen: Protocol.Emulation.ScreenInfo): Display {
  const { left: x, top: y, width, height } = screen;
  const workArea = { x: screen.availLeft, y: screen.availTop, width: screen.availWidth, height: screen.availHeight };
  const display: Partial<Display> = {
    id: Number(screen.id),
    label: screen.label,
    bounds: { x, y, width, height },
    size: { width, height },
    workArea,
    workAreaSize: { width: workArea.width, height: workArea.height },
    scaleFactor: screen.devicePixelRatio,
    internal: screen.isInternal,
  };
  return nameGaps('Display', display) as Display;
}
