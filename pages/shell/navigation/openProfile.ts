import type { WorkspaceMember } from '#communities/records/workspaceCommunity.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { Shell } from '../kernel/shell.ts';
import { systemText } from '../notices/systemText.ts';
import { blockedUserIds } from './badgeFacts.ts';
import { acquaintances } from './navigationServices.ts';
import type { Place, PlaceOf } from './places.ts';

/** What a search or a card says of somebody whom the person may not know. */
export interface PersonPreview {
  readonly displayName: string;
  readonly username: string;
  readonly avatarUrl?: string | undefined;
}

/** Opens the profile of somebody the person knows, or of whom there is a preview. */
export async function openProfile(shell: Shell, userId: string, preview?: PersonPreview): Promise<boolean> {
  const isBlocked = shell.use(blockedUserIds).getSnapshot().includes(userId);
  const member = findPerson(shell, userId) ?? (preview && toStranger(userId, preview));
  if (member && !(preview && isBlocked)) return shell.navigation.open(profilePlace(shell, { member }));
  pushToast(systemText(member ? 'system.profileUnavailable' : 'system.profileWorkspaceUnavailable'), 'error');
  return false;
}

/** A profile leads back to where it was opened. */
export function profilePlace(shell: Shell, who: Omit<PlaceOf<'profile'>, 'view' | 'returnTo'>): Place {
  const from = shell.navigation.getSnapshot();
  const returnTo = from.view === 'profile' ? from.returnTo : from;
  return { view: 'profile', ...who, ...(returnTo && { returnTo }) };
}

export function findPerson({ workspace, features }: Shell, userId: string): WorkspaceMember | undefined {
  const members = workspace.communities.getSnapshot().flatMap(community => community.members);
  const found = members.find(member => member.userId === userId);
  if (found) return found;
  for (const find of features.entriesOf(acquaintances)) {
    const person = find(userId);
    if (person) return person;
  }
  return undefined;
}

const toStranger = (userId: string, { displayName, username, avatarUrl }: PersonPreview): WorkspaceMember => ({
  id: `discovery-${userId}`,
  userId,
  displayName,
  username,
  avatarSeed: username,
  avatarUrl,
  status: 'offline',
  statusText: '',
  roleId: 'member',
});
