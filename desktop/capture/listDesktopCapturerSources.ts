import { type DesktopCapturerSource, desktopCapturer, type SourcesOptions } from 'electron';

const preview = { width: 320, height: 180 };
const noPreview = { width: 0, height: 0 };

/**
 * Lists displays, then windows. Each kind is asked for by itself, so that many windows can't crowd out a display. Some
 * machines with two graphics processors list no windows when icons or previews are wanted too: what comes back empty is
 * asked for again in another way.
 */
export async function listDesktopCapturerSources(): Promise<DesktopCapturerSource[]> {
  let displays = await ask(['screen'], preview);
  let windows = await ask(['window'], preview);
  if (!windows.length) windows = await ask(['window'], noPreview);
  if (!windows.length) windows = await ask(['window'], preview, true);
  if (!displays.length || !windows.length) {
    const all = await ask(['screen', 'window'], noPreview);
    if (!displays.length) displays = all.filter(({ id }) => id.startsWith('screen:'));
    if (!windows.length) windows = all.filter(({ id }) => id.startsWith('window:'));
  }
  if (windows.length && windows.every(({ thumbnail }) => thumbnail.isEmpty())) {
    const again = await ask(['window'], preview);
    if (again.length) windows = again;
  }
  const sources = [...displays, ...windows];
  return sources.filter(({ id }, index) => sources.findIndex(other => other.id === id) === index);
}

async function ask(types: SourcesOptions['types'], thumbnailSize: typeof preview, fetchWindowIcons = false) {
  try {
    return await desktopCapturer.getSources({ types, thumbnailSize, fetchWindowIcons });
  } catch (error) {
    console.warn(`The system lists no ${types.join(' or ')} sources:`, error);
    return [];
  }
}
