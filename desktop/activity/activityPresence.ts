import type { ActivitySnapshot } from '../contract/exchanges/settingsExchanges.ts';
import { DESKTOP_APP_CONFIG } from '../start/appConfig.ts';
import { resolveGameName } from './gameNames.ts';
import { type ActivityProbe, probeWindowsActivity } from './probeWindowsActivity.ts';
import { parseSpotifyTitle, parseYouTubeTitle, type Track } from './trackTitles.ts';

const nothing: ActivitySnapshot = {
  kind: 'none',
  statusText: null,
  source: null,
  title: null,
  detail: null,
  supported: true,
};

/** What the person listens to or plays right now. Only Windows tells. */
export async function getActivitySnapshot(platform: string): Promise<ActivitySnapshot> {
  if (platform !== 'win32') return { ...nothing, supported: false };
  try {
    return buildSnapshot(await probeWindowsActivity());
  } catch {
    // The page asks every few seconds, and the log would say the same each time.
    return nothing;
  }
}

export function buildSnapshot({ foreground, processes, media }: ActivityProbe): ActivitySnapshot {
  const processName = foreground?.processName?.trim() ?? '';
  const windowTitle = foreground?.title?.trim() ?? '';
  const mentions = (text: string, name: string) => text.toLowerCase().includes(name);

  // The system calls what plays here by the title of its window, which names the person in a conversation.
  const title = media?.playing && media.app !== DESKTOP_APP_CONFIG.appId && media.title.trim();
  if (title) return music({ title, artist: media.artist?.trim() || null }, media.app?.trim() || 'media');

  const song = [processName, windowTitle].some(text => mentions(text, 'spotify')) && parseSpotifyTitle(windowTitle);
  if (song) return music(song, 'Spotify');

  const clip = mentions(windowTitle, 'youtube') && parseYouTubeTitle(windowTitle);
  if (clip) return music(clip, 'YouTube');

  const game = resolveGameName(processName, windowTitle);
  if (game) return playing(game, processName);

  // While this application itself is in front, the game runs behind it.
  for (const name of processes ?? []) {
    const hidden = resolveGameName(name);
    if (hidden) return playing(hidden, name);
  }
  return nothing;
}

/** The sentences are Turkish in every language; pages make their own of the rest. */
const formatMusicStatus = ({ title, artist }: Track) => `${artist ? `${artist} — ` : ''}${title} dinliyor`;
const formatGameStatus = (game: string) => `${game} oynuyor`;

const music = (track: Track, source: string): ActivitySnapshot => ({
  ...nothing,
  kind: 'music',
  statusText: formatMusicStatus(track),
  source,
  title: track.title,
  detail: track.artist,
});

const playing = (game: string, source: string): ActivitySnapshot => ({
  ...nothing,
  kind: 'game',
  statusText: formatGameStatus(game),
  source,
  title: game,
});
