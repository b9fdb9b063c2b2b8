import type { CompanionWindowType } from '../contract/exchanges/companionExchanges.ts';

interface CompanionKind {
  width: number;
  height: number;
  minWidth: number;
  minHeight: number;
  /** Held to a third of its screen's width. Such a window opens where it was left. */
  isLimited?: boolean;
  /** Above other windows whatever the preferences say. */
  isOnTop?: boolean;
  /** Without background, without an entry in the taskbar. */
  isFloating?: boolean;
  /** Comes up without taking the keyboard from what the person is doing. */
  isQuiet?: boolean;
  snaps?: boolean;
  savesBounds?: boolean;
}

const page = { isLimited: true, savesBounds: true };
const floating = { isOnTop: true, isFloating: true };

export const companionKinds: Record<CompanionWindowType, CompanionKind> = {
  home: { width: 340, height: 720, minWidth: 340, minHeight: 560, isLimited: true },
  chat: { width: 460, height: 640, minWidth: 380, minHeight: 500, ...page, snaps: true },
  voice: { width: 300, height: 400, minWidth: 280, minHeight: 340, ...page, snaps: true },
  video: { width: 640, height: 420, minWidth: 480, minHeight: 320, ...page, snaps: true },
  community: { width: 680, height: 720, minWidth: 540, minHeight: 520, ...page },
  // As thin as it makes itself at an edge of the screen, be that one beside or above.
  dock: { width: 56, height: 440, minWidth: 12, minHeight: 12, isOnTop: true, savesBounds: true },
  bubble: { width: 72, height: 72, minWidth: 64, minHeight: 64, ...floating },
  settings: { width: 380, height: 640, minWidth: 340, minHeight: 480, ...page },
  notification: { width: 380, height: 168, minWidth: 320, minHeight: 72, ...floating, isQuiet: true },
  gaming: { width: 520, height: 300, minWidth: 360, minHeight: 200, ...floating, isQuiet: true, savesBounds: true },
};
