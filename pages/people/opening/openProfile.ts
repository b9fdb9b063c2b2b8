import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { placeBehind } from '#shell/navigation/placeBehind.ts';
import type { Place, PlaceOf } from '#shell/navigation/places.ts';
import { findMember } from '../members/useMember.ts';
import { type PersonPreview, toStranger } from '../records/toStranger.ts';
import { acquaintances } from './acquaintances.ts';

/** Opens the profile of anybody. Of people whom the person doesn't know, a preview says who they are until it is there. */
export function openProfile(shell: Shell, userId: string, preview?: PersonPreview): Promise<boolean> {
  const member = findPerson(shell, userId) ?? (preview && toStranger(userId, preview));
  return shell.navigation.open(profilePlace(shell, member ? { member } : { userId }));
}

export const showProfile = (shell: Shell, member: WorkspaceMember): Promise<boolean> =>
  shell.navigation.open(profilePlace(shell, { member }));

/** A profile leads back to where the first of several was opened. */
export function profilePlace(shell: Shell, who: Omit<PlaceOf<'profile'>, 'view' | 'returnTo'>): Place {
  const from = placeBehind(shell);
  return { view: 'profile', ...who, returnTo: (from.view === 'profile' && from.returnTo) || from };
}

/** Somebody as they are now: live news reach friends, and the members of communities that are open. */
export function findCurrent(shell: Shell, userId: string): WorkspaceMember | undefined {
  const communities = shell.use(communityStore);
  const openIds = communities.openIds.getSnapshot();
  const open = communities.getSnapshot().filter(({ id }) => openIds.includes(id));
  const found = open.flatMap(({ members }) => members).find(member => member.userId === userId);
  if (found) return found;
  for (const find of shell.features.entriesOf(acquaintances)) {
    const person = find(userId, shell);
    if (person) return person;
  }
  return undefined;
}

/** The same, and otherwise as the person has met them last. */
export const findPerson = (shell: Shell, userId: string): WorkspaceMember | undefined =>
  findCurrent(shell, userId) ?? findMember(shell.use, userId);
