import { peopleSearch } from '#profiles/people/peopleSearch.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { Shell } from '../kernel/shell.ts';
import type { PlaceLink } from '../links/deepLink.ts';
import { systemText } from '../notices/systemText.ts';
import { findPerson, openProfile, profilePlace, showProfile, toStranger } from './openProfile.ts';

type ProfileLink = Extract<PlaceLink, { type: 'profile' | 'profileUser' }>;

/** A link may name somebody whom nobody here knows yet. */
export async function openLinkedProfile(shell: Shell, link: ProfileLink): Promise<boolean> {
  const { features, navigation, workspace } = shell;
  if (link.type === 'profileUser') {
    const member = findPerson(shell, link.userId);
    if (!member && features.screenOf('profile')) return navigation.open(profilePlace(shell, { userId: link.userId }));
    return showProfile(shell, member ?? toStranger(link.userId, { displayName: '', username: '' }));
  }
  const { username } = link;
  if (features.screenOf('profile')) return navigation.open(profilePlace(shell, { username }));
  const members = workspace.communities.getSnapshot().flatMap(community => community.members);
  const member = members.find(one => one.username === username);
  if (member) return showProfile(shell, member);
  const answer = await peopleSearch.lookupByUsername(username);
  const [person] = answer.ok ? answer.people : [];
  if (person) return openProfile(shell, person.userId, person);
  pushToast(systemText('system.profileUnavailable'), 'error');
  return false;
}
