import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import type { ProfileBadgeSet } from '../../badges/badgeSet.ts';
import { ClosedProfile } from './ClosedProfile.tsx';
import { OpenProfile } from './OpenProfile.tsx';
import { ProfileFrame } from './ProfileFrame.tsx';
import { BlockedProfile, LoadingProfile, UnavailableProfile } from './ProfileStates.tsx';
import { PublicProfileCardView } from './PublicProfileCardView.tsx';
import { useProfilePage } from './useProfilePage.ts';

/** One person's page in whatever form this viewer may see it. */
export function BroadcasterChannelView({ person, tab }: { person: WorkspaceMember; tab?: string | undefined }) {
  const isOwn = useShell().userId === person.userId;
  const page = useProfilePage(person);
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const content = (
    <WhenLoaded
      loaded={page}
      failure={t('pageRefusal.PROFILE_READ_FAILED')}
      retryLabel={tCommon('action.tryAgain')}
      skeleton={<LoadingProfile person={person} />}
    >
      {({ context, shown }) => {
        const { state, identity, followRequest } = context;
        if (state === 'blocked') return <BlockedProfile person={person} onChanged={page.reload} />;
        if (identity && !followRequest) return <PublicProfileCardView identity={identity} />;
        if (!shown) return <UnavailableProfile />;
        const { profile, cards, badges, progress } = shown;
        const shared = { person, context, profile, onChanged: page.reload };
        if (!isOwn && (state === 'private' || profile.privacyRestricted)) {
          return <ClosedProfile {...shared} cards={cards} />;
        }
        const changeBadges = (badges: ProfileBadgeSet) =>
          page.update(data => (data.shown ? { ...data, shown: { ...data.shown, badges } } : data));
        return (
          <OpenProfile
            key={tab}
            {...shared}
            cards={cards}
            badges={badges}
            progress={progress}
            isOwn={isOwn}
            tab={tab}
            onBadgesChanged={changeBadges}
          />
        );
      }}
    </WhenLoaded>
  );
  // There, too, people want to go back to where they were.
  return page.state === 'failed' ? <ProfileFrame mode="unavailable">{content}</ProfileFrame> : content;
}
