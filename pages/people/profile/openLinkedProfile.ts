import { communityStore } from '#communities/joined/communityStore.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';
import { placeBehind } from '#shell/navigation/placeBehind.ts';
import { openProfile, profilePlace } from '../opening/openProfile.ts';
import { findOwner } from './findOwner.ts';

type ProfileLink = Extract<PlaceLink, { type: 'profile' | 'profileUser' }>;

/** A link may name somebody whom nobody here knows yet, or by a name that they had before. */
export async function openLinkedProfile(shell: Shell, link: ProfileLink): Promise<boolean> {
  if (link.type === 'profileUser') return openProfile(shell, link.userId);
  const members = shell
    .use(communityStore)
    .getSnapshot()
    .flatMap(community => community.members);
  const member = members.find(one => one.username === link.username);
  const part = link.tab ? { tab: link.tab } : {};
  if (member) return shell.navigation.open(profilePlace(shell, { member, ...part }));

  await shell.navigation.prepare(async way => {
    const owner = await findOwner(shell, link.username);
    if (!way.isCurrent()) return;
    if (owner.status === 'found') {
      way.open(profilePlace(shell, { userId: owner.userId, username: owner.handle, ...part }));
    } else if (owner.status === 'unknown') way.open('notFound');
    else way.open({ view: 'notFound', unreachable: link, returnTo: placeBehind(shell) });
  });
  return shell.navigation.getSnapshot().view === 'profile';
}
