import type { BrowserWindow } from './BrowserWindow.ts';

/** Hidden windows count as well. */
export const openWindows = new Set<BrowserWindow>();
