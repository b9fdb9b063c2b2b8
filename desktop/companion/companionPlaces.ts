/*
 * Works out where companion windows go, as rectangles inside the work area of one display. Most
 * functions only calculate: they pick a display from a nearby rectangle, the cursor or the primary
 * display, take the size from `companionKinds` and pass the result through `clampBounds`.
 * `belowOthers` then moves a card past rectangles already in use, and `placeWindow` is the step
 * that touches a real window.
 */
import { type BrowserWindow, type Rectangle, screen } from 'electron';
import type { CompanionPreferences, DockLayout } from '../contract/exchanges/companionExchanges.ts';
import { companionKinds } from './companionKinds.ts';
import { clamp } from './companionWindowLimits.ts';

const snapDistance = 28;
const inset = 8;
/**
 * As small as the collapsed dock is thin; a larger value would make `clampBounds` widen it.
 */
const leastSide = 12;
const dockHeight = 520;

const center = (start: number, length: number, size: number) => start + Math.round((length - size) / 2);

/**
 * Without a rectangle to go by, the primary display counts.
 */
const workAreaOf = (near?: Rectangle) => (near ? screen.getDisplayMatching(near) : screen.getPrimaryDisplay()).workArea;

/** Where the person is, when no window tells. */
const currentWorkArea = () => screen.getDisplayNearestPoint(screen.getCursorScreenPoint()).workArea;

/**
 * The size is settled before the position, since the furthest allowed x and y depend on it. A
 * width of 2000 on a 1920 area becomes 1920, which leaves the area's left edge as the only x.
 */
export function clampBounds(bounds: Rectangle): Rectangle {
  const area = workAreaOf(bounds);
  const width = Math.min(area.width, Math.max(leastSide, bounds.width));
  const height = Math.min(area.height, Math.max(leastSide, bounds.height));
  return {
    x: clamp(bounds.x, area.x, area.x + area.width - width),
    y: clamp(bounds.y, area.y, area.y + area.height - height),
    width,
    height,
  };
}

/**
 * Each axis snaps on its own, so a corner can catch both. The clamp is needed for windows as wide
 * as the area: snapping to the far edge alone would put them 8 pixels outside the near one.
 */
export function snapToEdges(bounds: Rectangle, distance = snapDistance): Rectangle {
  const area = workAreaOf(bounds);
  return clampBounds({
    ...bounds,
    x: snap(bounds.x, bounds.width, area.x, area.width, distance),
    y: snap(bounds.y, bounds.height, area.y, area.height, distance),
  });
}

/** The far edge wins when both are near. */
function snap(start: number, size: number, areaStart: number, areaSize: number, distance: number): number {
  const end = areaStart + areaSize;
  // The distance counts on both sides of the edge. On a 1920 area, a window 400 wide let go at
  // 1540 reaches 20 beyond it and comes back to 1920 - 400 - 8 = 1512.
  if (Math.abs(start + size - end) <= distance) return end - size - inset;
  return Math.abs(start - areaStart) <= distance ? areaStart + inset : start;
}

export function dockBoundsForEdge(
  edge: CompanionPreferences['dockEdge'],
  layout: DockLayout,
  near?: Rectangle,
): Rectangle {
  const area = workAreaOf(near);
  const isCollapsed = layout === 'collapsed';
  const { minWidth: thin, width: rail } = companionKinds.dock;
  const width = { collapsed: thin, rail, expanded: 236 }[layout];
  if (edge === 'left' || edge === 'right') {
    // On a low screen the open dock keeps 24 pixels free, the collapsed one none: an area 500 high
    // gives 476 or 500.
    const height = Math.min(area.height - (isCollapsed ? 0 : 24), dockHeight);
    const x = edge === 'left' ? area.x + inset : area.x + area.width - width - inset;
    return clampBounds({ x, y: center(area.y, area.height, height), width, height });
  }
  // Along the top or bottom the dock lies flat. The widest layout is 236, so the length comes out
  // as 280 in each of them, and only the height tells collapsed from open.
  const length = Math.max(width, 280);
  const height = isCollapsed ? thin : 84;
  const y = edge === 'top' ? area.y + inset : area.y + area.height - height - inset;
  return clampBounds({ x: center(area.x, area.width, length), y, width: length, height });
}

export function notificationBounds(near?: Rectangle): Rectangle {
  const area = workAreaOf(near);
  const { width, height } = companionKinds.notification;
  return clampBounds({ x: area.x + area.width - width - 18, y: area.y + 18, width, height });
}

/** A card covers neither that of another person nor the buttons above a game, and isn't covered by them. */
export function belowOthers(first: Rectangle, others: readonly Rectangle[]): Rectangle {
  let { y } = first;
  // Reads `y` anew at each call, so a card that has moved is tested at its new place. Rectangles
  // that merely touch don't count as in the way.
  const isInTheWay = (other: Rectangle) =>
    other.x < first.x + first.width &&
    first.x < other.x + other.width &&
    other.y < y + first.height &&
    y < other.y + other.height;
  // Each step moves the card further down, past the one it met, so no rectangle is met twice and
  // the loop ends.
  for (let other = others.find(isInTheWay); other; other = others.find(isInTheWay)) y = other.y + other.height;
  return clampBounds({ ...first, y });
}

/**
 * Opens on the display with the cursor unless a window is given, and gets lower where the screen
 * does: 500 high leaves 476.
 */
export function homeBounds(near?: Rectangle): Rectangle {
  const area = near ? workAreaOf(near) : currentWorkArea();
  const { width, height } = companionKinds.home;
  return inCorner(area, width, Math.min(height, area.height - 24));
}

export function bubbleBounds(near?: Rectangle): Rectangle {
  const { width, height } = companionKinds.bubble;
  return inCorner(near ? workAreaOf(near) : currentWorkArea(), width, height);
}

const inCorner = (area: Rectangle, width: number, height: number) =>
  clampBounds({
    x: Math.round(area.x + area.width - width - 16),
    y: Math.round(area.y + area.height - height - 16),
    width,
    height,
  });

/**
 * On an area too narrow for the window and its margin, x stays at the left edge instead of going
 * negative.
 */
export function gamingBounds(): Rectangle {
  const area = currentWorkArea();
  const { width, height } = companionKinds.gaming;
  return clampBounds({ x: area.x + Math.max(0, area.width - width - 16), y: area.y + 16, width, height });
}

/** The dock has a place of its own on each display. */
export function dockStorageKey(bounds?: Rectangle): string {
  // The key holds the display's id, as in `companion:dock:display:1`, so a place saved on one
  // display isn't used for another.
  const display = bounds ? screen.getDisplayMatching(bounds) : screen.getPrimaryDisplay();
  return `companion:dock:display:${display.id}`;
}

/** On displays of different scales the first step alone leaves a window beside its place. */
export function placeWindow(window: BrowserWindow, bounds: Rectangle | undefined) {
  if (!bounds) return;
  window.setBounds(bounds);
  window.setPosition(bounds.x, bounds.y);
}
