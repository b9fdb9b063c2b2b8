import { useListedCommunities } from '#communities/discovery/useListedCommunities.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { visitCommunity } from '#communities/opening/visitCommunity.ts';
import { communityIconImageUrl } from '#communities/rules/communityMark.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { createCommunityDialog } from '#shell/navigation/navigationServices.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { SideSection } from '../SideSection.tsx';

const most = 2;

/** Public places that the person hasn't joined. */
export function SuggestedCommunities() {
  const { t } = useTranslation('feed');
  const shell = useShell();
  const creation = shell.use(createCommunityDialog);
  const listed = useListedCommunities(shell.userId);
  const joined = useStoreValue(shell.use(communityStore), all =>
    all.filter(({ currentUserMembershipUserId }) => currentUserMembershipUserId).map(({ id }) => id),
  );
  return (
    <SideSection title={t('homeRails.communities')}>
      <WhenLoaded loaded={listed} skeleton={null} topic="suggestionsRefusal">
        {communities => {
          const found = communities.filter(({ id, isMember }) => !isMember && !joined.includes(id)).slice(0, most);
          if (!found.length) return <p>{t('discover.communitiesEmpty')}</p>;
          return found.map(community => (
            <button
              key={community.id}
              type="button"
              className="feed-place-card"
              onClick={() => void visitCommunity(shell, community.id)}
            >
              <PlaceCover seed={community.id} picture={community.bannerUrl} height="low" />
              <span>
                <PlaceMark community={{ ...community, avatarUrl: communityIconImageUrl(community) }} size={34} />
                <span>
                  <strong>{community.name}</strong>
                  <small>{t('discover.members', { count: community.memberCount })}</small>
                </span>
              </span>
            </button>
          ));
        }}
      </WhenLoaded>
      <div className="feed-side-ways">
        {creation && (
          <button type="button" className="feed-side-link" onClick={() => shell.dialogs.open(creation, {})}>
            {t('discover.cta.action')}
          </button>
        )}
        <button type="button" className="feed-side-link" onClick={() => void shell.navigation.open('discovery')}>
          {t('discover.browseCommunities')}
        </button>
      </div>
    </SideSection>
  );
}
