import type { SupabaseClient } from '@supabase/supabase-js';
import { type BackendAddress, fetchFunction } from '#core/backend/fetchFunction.ts';
import { loggingService } from '#core/logging/loggingService.ts';

const longestFilm = 20 * 1024 * 1024;
/** The host gives up a second earlier. */
const patience = 25_000;
const filmTypes = ['video/mp4', 'video/webm'];

/** Null for whatever can't be played now, for one reason or another. */
export async function fetchClipFilm(
  client: SupabaseClient,
  wanted: Readonly<Record<string, string>>,
  backend?: BackendAddress,
): Promise<Blob | null> {
  try {
    const query = `clip-playback?${new URLSearchParams(wanted)}`;
    const response = await fetchFunction(client, query, AbortSignal.timeout(patience), backend);
    if (!response?.ok) return null;
    const type = response.headers.get('content-type')?.split(';')[0]?.trim().toLowerCase() ?? '';
    const length = response.headers.get('content-length') ?? '';
    const size = /^\d+$/.test(length) ? Number(length) : 0;
    if (!filmTypes.includes(type) || size < 1 || size > longestFilm) return null;
    const film = await response.blob();
    return film.size === size ? film : null;
  } catch (reason) {
    loggingService.logWarn('A clip could not be loaded.', { reason }, 'clips');
    return null;
  }
}
