import { useEffect } from 'react';
import type { LibraryScope, ReplayItem } from '../clips/clipRecords.ts';
import { clipsService } from '../clips/clipsService.ts';
import { type PagedLibrary, usePagedLibrary } from '../clips/usePagedLibrary.ts';

/** The recordings that a place or a person shows. */
export function useRecordings(scope: LibraryScope, subject: string, enabled = true): PagedLibrary<ReplayItem> {
  useEffect(() => clipsService.forgetRecordings, []);
  return usePagedLibrary(`${scope}:${subject}`, cursor => clipsService.replayPage(scope, subject, cursor), enabled);
}
