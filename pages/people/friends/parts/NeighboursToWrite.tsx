import type { ReactNode } from 'react';
import { type CommunityRoster, communityRoster } from '#communities/joined/communityServices.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { communityMembershipService } from '#communities/membership/communityMembershipService.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { blockedUserIds } from '../../relations/blockedUserIds.ts';
import type { FriendPerson } from '../../relations/friendState.ts';
import { usePersonActions } from '../../search/usePersonActions.ts';
import { FriendsSection } from './FriendsSection.tsx';
import { PersonToWrite } from './PersonToWrite.tsx';

interface Neighbour extends FriendPerson {
  readonly communityName: string;
}

/** In larger ones people hardly know each other. */
const mostMembers = 50;
const mostCommunities = 5;

/** The people of one's small communities, for whoever has no friends yet. `children` stand there if there is nobody. */
export function NeighboursToWrite({ children }: { children: ReactNode }) {
  const { t } = useTranslation('profile');
  const { use, userId } = useShell();
  const { onMessagePerson } = usePersonActions();
  const blocked = useStoreValue(use(blockedUserIds));
  const places = useStoreValue(use(communityStore))
    .filter(community => getCommunityAccess(userId, community).isMember)
    .slice(0, mostCommunities);
  const loaded = useLoaded(places.map(({ id }) => id).join(), () => listNeighbours(use(communityRoster), places));
  return (
    <WhenLoaded loaded={loaded}>
      {everybody => {
        const people = everybody.filter(person => person.userId !== userId && !blocked.includes(person.userId));
        if (!people.length || !onMessagePerson) return children;
        return (
          <FriendsSection title={t('friends.neighbours')} count={people.length}>
            {people.map(person => (
              <PersonToWrite
                key={person.userId}
                person={person}
                note={person.communityName}
                onWrite={onMessagePerson}
              />
            ))}
          </FriendsSection>
        );
      }}
    </WhenLoaded>
  );
}

async function listNeighbours(
  roster: CommunityRoster,
  places: readonly WorkspaceCommunity[],
): Promise<ServiceResult<readonly Neighbour[]>> {
  const neighbours = new Map<string, Neighbour>();
  const answers = await Promise.all(places.map(({ id }) => listIfSmall(roster, id)));
  for (const [index, members] of answers.entries()) {
    if (!members.ok) return members;
    const { name: communityName } = places[index]!;
    for (const { userId, displayName, username, avatarUrl } of members.data) {
      // Who can't be read can't be written to either.
      if (!displayName || !username || neighbours.has(userId)) continue;
      neighbours.set(userId, { userId, displayName, username, ...(avatarUrl && { avatarUrl }), communityName });
    }
  }
  return { ok: true, data: [...neighbours.values()] };
}

/** The list of a large community takes many requests, so its size is asked first. */
async function listIfSmall(roster: CommunityRoster, communityId: string): ReturnType<CommunityRoster['listMembers']> {
  const entrance = await communityMembershipService.readEntrance(communityId);
  if (!entrance.ok) return entrance;
  const { memberCount = 0 } = entrance.data;
  return memberCount > mostMembers ? { ok: true, data: [] } : roster.listMembers(communityId);
}
