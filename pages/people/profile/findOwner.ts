import type { Shell } from '#shell/kernel/shell.ts';
import { publicHandles } from '../handles/publicHandles.ts';
import { ownProfileStore } from '../members/ownProfileStore.ts';
import { peopleSearchService } from '../search/peopleSearchService.ts';

type Owner =
  | { readonly status: 'found'; readonly userId: string; readonly handle: string }
  | { readonly status: 'unknown' | 'unreachable' };

/** Whose name it is. Not every backend knows who had it before, but all find people by the name that they have now. */
export async function findOwner({ use, userId }: Shell, username: string): Promise<Owner> {
  const owner = await use(publicHandles)?.resolve(username);
  if (owner && owner.status !== 'unreachable') return owner;
  const handle = username.toLowerCase();
  // The search finds everybody but oneself.
  if (use(ownProfileStore).getSnapshot()?.username === handle) return { status: 'found', userId, handle };
  const people = await use(peopleSearchService).lookupByUsername(handle);
  if (!people.ok) return { status: people.error.code === 'INVALID_INPUT' ? 'unknown' : 'unreachable' };
  const [person] = people.data;
  return person ? { status: 'found', userId: person.userId, handle: person.username } : { status: 'unknown' };
}
