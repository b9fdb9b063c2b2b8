import { useEffect, useRef } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { type SupportNoteOrder, supportNotesService } from './supportNotesService.ts';

const pageSize = 24;

/** The notes of the wall as they come, page by page, with the person's own. */
export function useSupportNotes(order: SupportNoteOrder) {
  /** Whoever has read on keeps that much of the wall when it is read again. */
  const shown = useRef(pageSize);
  const wall = useLoaded(order, () => supportNotesService.listNotes(order, shown.current));
  const own = useLoaded('own', supportNotesService.getMyNote);
  const reloadWall = wall.reload;
  const reloadOwn = own.reload;
  useEffect(
    () =>
      supportNotesService.subscribeToProject(() => {
        reloadWall();
        reloadOwn();
      }),
    [reloadWall, reloadOwn],
  );

  async function readOn(): Promise<void> {
    const cursor = wall.state === 'there' ? wall.data.nextCursor : null;
    if (!cursor) return;
    const answer = await supportNotesService.listNotes(order, pageSize, cursor);
    if (!answer.ok) return pushFailure(answer.error);
    shown.current += pageSize;
    wall.update(page => {
      // Read anew or in the other order meanwhile, it goes on elsewhere.
      if (page.nextCursor?.id !== cursor.id) return page;
      const known = new Set(page.notes.map(({ id }) => id));
      return { ...answer.data, notes: [...page.notes, ...answer.data.notes.filter(({ id }) => !known.has(id))] };
    });
  }
  return {
    wall,
    readOn,
    /** Waits until it is known whether the person has one: a second would replace it. */
    own,
    reload() {
      reloadWall();
      reloadOwn();
    },
  };
}
