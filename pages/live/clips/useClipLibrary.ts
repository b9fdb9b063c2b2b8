import type { ClipItem, ClipSurface } from './clipRecords.ts';
import { clipsService } from './clipsService.ts';
import { type PagedLibrary, usePagedLibrary } from './usePagedLibrary.ts';

/** The clips of a feed, or of a place or person. */
export const useClipLibrary = (surface: ClipSurface, subject = '', enabled = true): PagedLibrary<ClipItem> =>
  usePagedLibrary(
    `${surface}:${subject}`,
    (cursor, signal) => clipsService.list(surface, subject || null, cursor, signal),
    enabled,
  );
