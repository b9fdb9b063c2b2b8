import type { ServiceResult } from '../values/serviceResult.ts';
import type { RequestDiscipline } from './requestDiscipline.ts';

/** In milliseconds: so long after each other the parts of one screen ask. */
const lifetime = 2_000;

/** What several parts of a screen show, they ask for once. The topic names it among all that is read. */
export function createSharedReads(requests: RequestDiscipline, topic: string) {
  const prefix = `${topic}:`;
  return {
    read: <Data>(name: string, read: () => Promise<ServiceResult<Data>>): Promise<ServiceResult<Data>> =>
      requests.share(prefix + name, lifetime, read, { cacheIf: ({ ok }) => ok }),
    /** After a change, and for whoever wants to see everything anew. */
    forget: () => requests.invalidatePrefix(prefix),
  };
}
