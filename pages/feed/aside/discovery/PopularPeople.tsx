import { communityStore } from '#communities/joined/communityStore.ts';
import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { PersonRow } from '#people/search/PersonRow.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pointBeside } from '#shell/notices/eventPoint.ts';
import { popularPeople } from './popularPeople.ts';

/** Who is around in one's communities, and the way to one's friends. */
export function PopularPeople() {
  const { t } = useTranslation('feed');
  const { use, userId, overlays, navigation } = useShell();
  const communities = useStoreValue(use(communityStore)).filter(({ kind }) => isCommunityKindEnabled(kind));
  const followed = useStoreValue(use(followedUsers));
  const blocked = useStoreValue(use(blockedUserIds));
  const people = popularPeople(communities, userId, { followed, blocked });
  return (
    <>
      {people.length > 0 && (
        <>
          <h3>{t('overview.popularPeople')}</h3>
          <ul className="people-rows" data-narrow="true">
            {people.map(({ avatarUrl, ...member }) => (
              <PersonRow
                key={member.userId}
                person={{ ...member, ...(avatarUrl && { avatarUrl }) }}
                size={26}
                detail={`@${member.username}`}
                onOpen={event => overlays.openProfile(member, pointBeside(event))}
              />
            ))}
          </ul>
        </>
      )}
      <button type="button" className="feed-side-link" onClick={() => void navigation.open('friends')}>
        {t('discover.openFriends')}
      </button>
    </>
  );
}
