import type { DesktopCapturer, DesktopCapturerSource, SourcesOptions } from 'electron';
import { nameGaps } from '../namedGaps.ts';
import { openWindows } from '../windows/openWindows.ts';
import { nativeImage } from './nativeImage.ts';
import { screen } from './screen.ts';

export const desktopCapturer = nameGaps('desktopCapturer', {
  async getSources({ types }: SourcesOptions): Promise<DesktopCapturerSource[]> {
    const source = (id: string, name: string, display_id = '') =>
      ({
        id,
        name,
        display_id,
        thumbnail: nativeImage.createEmpty(),
        appIcon: null,
      }) as unknown as DesktopCapturerSource;
    const screens = screen
      .getAllDisplays()
      .map(({ id }, index, { length }) =>
        source(`screen:${id}:0`, length > 1 ? `Screen ${index + 1}` : 'Entire screen', String(id)),
      );
    const windows = [...openWindows]
      .filter(window => window.isVisible())
      .map(window => source(`window:${window.id}:0`, window.getTitle()));
    return [...(types.includes('screen') ? screens : []), ...(types.includes('window') ? windows : [])];
  },
} satisfies Partial<DesktopCapturer>);
