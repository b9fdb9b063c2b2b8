import { type RequestDiscipline, requestDiscipline } from '#core/backend/requestDiscipline.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

const keys = 'operations:';
/** In milliseconds: the overview asks as soon as it knows which desks are open. */
const lifetime = 2_000;

/** Whoever may read a list may open the desk over it, and the overview counts what it holds: all of them ask for it once. */
export const createDeskLists = (requests: RequestDiscipline) => ({
  read: <Data>(name: string, read: () => Promise<ServiceResult<Data>>): Promise<ServiceResult<Data>> =>
    requests.share(keys + name, lifetime, read, { cacheIf: ({ ok }) => ok }),
  /** After a decision, and for whoever wants to see everything anew. */
  forget: () => requests.invalidatePrefix(keys),
});

export const deskLists = createDeskLists(requestDiscipline);
