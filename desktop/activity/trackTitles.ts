export interface Track {
  title: string;
  artist: string | null;
}

/** Reads "Artist" last, as the player writes it. While nothing plays, its window only says what it is. */
export function parseSpotifyTitle(windowTitle: string): Track | null {
  const text = windowTitle.replace(/\s+-\s+spotify$/i, '').trim();
  if (!text || /^spotify(?: free| premium)?$/i.test(text)) return null;
  const parts = text
    .split(' - ')
    .map(part => part.trim())
    .filter(Boolean);
  const artist = parts.length > 1 ? parts.pop() : undefined;
  return artist ? { title: parts.join(' - '), artist } : { title: text, artist: null };
}

/** Leaves out the site and the browser. On the site's first page nothing plays. */
export function parseYouTubeTitle(windowTitle: string): Track | null {
  const title = windowTitle
    .replace(/\s+-\s+youtube(?:\s+music)?\s+-\s+.+$/i, '')
    .replace(/\s+·\s+youtube(?:\s+music)?$/i, '')
    .trim();
  return title && !/^(?:\(\d+\)\s+)?youtube(?:\s+music)?(?:\s+-\s|$)/i.test(title) ? { title, artist: null } : null;
}
