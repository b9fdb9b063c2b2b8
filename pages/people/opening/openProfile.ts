import { communityStore } from '#communities/joined/communityStore.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { Person } from '#shell/frame/person.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { Place, PlaceOf } from '#shell/navigation/places.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { type PersonPreview, toStranger } from '../records/toStranger.ts';
import { blockedUserIds } from '../relations/blockedUserIds.ts';
import { acquaintances } from './acquaintances.ts';

interface Point {
  x: number;
  y: number;
}

/** Opens the profile of somebody the person knows, or of whom there is a preview; a card opens at the point. */
export async function openProfile(shell: Shell, userId: string, preview?: PersonPreview, at?: Point): Promise<boolean> {
  const isBlocked = shell.use(blockedUserIds).getSnapshot().includes(userId);
  const member = findPerson(shell, userId) ?? (preview && toStranger(userId, preview));
  if (member && !(preview && isBlocked)) return showProfile(shell, member, at);
  pushToast(systemText(member ? 'system.profileUnavailable' : 'system.profileWorkspaceUnavailable'), 'error');
  return false;
}

/** Until profiles have a screen, the card shows what people would look for there. */
export async function showProfile(shell: Shell, member: WorkspaceMember, at?: Point): Promise<boolean> {
  const { features, navigation, overlays } = shell;
  if (features.screenOf('profile')) return navigation.open(profilePlace(shell, { member }));
  const { menu } = overlays.getSnapshot();
  overlays.openProfile(member, at ?? (menu ? { x: menu.x, y: menu.y } : undefined));
  return true;
}

/** The signed-in person's own, which may be known from no community. */
export function showOwnProfile(shell: Shell, { userId, ...person }: Person, at: Point): void {
  if (shell.features.screenOf('profile')) void shell.navigation.open('profile');
  else void openProfile(shell, userId, { username: '', ...person }, at);
}

/** A profile leads back to where it was opened. */
export function profilePlace(shell: Shell, who: Omit<PlaceOf<'profile'>, 'view' | 'returnTo'>): Place {
  const from = shell.navigation.getSnapshot();
  const returnTo = from.view === 'profile' ? from.returnTo : from;
  return { view: 'profile', ...who, ...(returnTo && { returnTo }) };
}

export function findPerson(shell: Shell, userId: string): WorkspaceMember | undefined {
  const members = shell
    .use(communityStore)
    .getSnapshot()
    .flatMap(community => community.members);
  const found = members.find(member => member.userId === userId);
  if (found) return found;
  for (const find of shell.features.entriesOf(acquaintances)) {
    const person = find(userId, shell);
    if (person) return person;
  }
  return undefined;
}
