import { createSharedReads } from '#core/backend/createSharedReads.ts';
import { type RequestDiscipline, requestDiscipline } from '#core/backend/requestDiscipline.ts';

/** Whoever may read a list may open the desk over it, and the overview counts what it holds: all of them ask for it once. */
export const createDeskLists = (requests: RequestDiscipline) => createSharedReads(requests, 'operations');

export const deskLists = createDeskLists(requestDiscipline);
