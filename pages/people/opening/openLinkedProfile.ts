import { communityStore } from '#communities/joined/communityStore.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';
import { placeBehind } from '#shell/navigation/placeBehind.ts';
import { publicHandles } from '../handles/publicHandles.ts';
import { toStranger } from '../records/toStranger.ts';
import { findPerson, openProfile, profilePlace, showProfile } from './openProfile.ts';

type ProfileLink = Extract<PlaceLink, { type: 'profile' | 'profileUser' }>;

/** A link may name somebody whom nobody here knows yet. */
export async function openLinkedProfile(shell: Shell, link: ProfileLink): Promise<boolean> {
  const { features, navigation, use } = shell;
  if (link.type === 'profileUser') {
    const member = findPerson(shell, link.userId);
    if (!member && features.screenOf('profile')) return navigation.open(profilePlace(shell, { userId: link.userId }));
    return showProfile(shell, member ?? toStranger(link.userId, { displayName: '', username: '' }));
  }
  const { username } = link;
  if (features.screenOf('profile')) return navigation.open(profilePlace(shell, { username }));
  const members = use(communityStore)
    .getSnapshot()
    .flatMap(community => community.members);
  const member = members.find(one => one.username === username);
  return member ? showProfile(shell, member) : openByHandle(shell, { type: 'profile', username });
}

async function openByHandle(shell: Shell, link: Extract<PlaceLink, { type: 'profile' }>): Promise<boolean> {
  let card: Promise<boolean> | undefined;
  await shell.navigation.prepare(async way => {
    const owner = (await shell.use(publicHandles)?.resolve(link.username)) ?? { status: 'unreachable' };
    if (!way.isCurrent()) return;
    const returnTo = placeBehind(shell);
    if (owner.status === 'found') {
      if (returnTo !== shell.navigation.getSnapshot()) way.open(returnTo);
      card = openProfile(shell, owner.userId, { displayName: owner.handle, username: owner.handle });
    } else way.open(owner.status === 'unknown' ? 'notFound' : { view: 'notFound', unreachable: link, returnTo });
  });
  return (await card) ?? false;
}
