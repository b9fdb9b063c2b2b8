/*
 * Lists displays and visible windows as sources for a capture, each with a thumbnail from
 * drawArea. Displays come before windows, whatever the order in types.
 */
import type { DesktopCapturer, DesktopCapturerSource, Rectangle, SourcesOptions } from 'electron';
import { nameGaps } from '../namedGaps.ts';
import { openWindows } from '../windows/openWindows.ts';
import { drawArea } from './drawArea.ts';
import { screen } from './screen.ts';

export const desktopCapturer = nameGaps('desktopCapturer', {
  // The thumbnail size is a limit, not the result, because drawArea keeps the proportions: an area
  // of 1920 by 1080 within 150 by 150 becomes 150 by 84. A width or height of 0 gives an empty
  // image without any drawing.
  async getSources({ types, thumbnailSize = { width: 150, height: 150 } }: SourcesOptions) {
    const source = async (id: string, name: string, area: Rectangle, display_id = '') =>
      ({
        id,
        name,
        display_id,
        thumbnail: await drawArea(area, thumbnailSize),
        appIcon: null,
      }) as unknown as DesktopCapturerSource;
    const displays = types.includes('screen') ? screen.getAllDisplays() : [];
    const windows = types.includes('window') ? [...openWindows].filter(window => window.isVisible()) : [];
    return Promise.all([
      ...displays.map(({ id, bounds }, index) =>
        source(`screen:${id}:0`, displays.length > 1 ? `Screen ${index + 1}` : 'Entire screen', bounds, String(id)),
      ),
      ...windows.map(window => source(`window:${window.id}:0`, window.getTitle(), window.getBounds())),
    ]);
  },
} satisfies Partial<DesktopCapturer>);
