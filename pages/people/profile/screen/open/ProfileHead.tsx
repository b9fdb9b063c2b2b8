import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { VerifiedAvatarFrame } from '#ui/people/VerifiedAvatarFrame.tsx';
import type { ProfileBadgeSet } from '../../../badges/badgeSet.ts';
import { FoundingBadge } from '../../../badges/FoundingBadge.tsx';
import { PlanBadge } from '../../../badges/PlanBadge.tsx';
import { ProfileBadgeShowcase } from '../../../badges/ProfileBadgeShowcase.tsx';
import { ProfileLegalName } from '../../../badges/ProfileLegalName.tsx';
import { useVerified } from '../../../media/useVerified.ts';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { useRelation } from '../../../relations/relation.ts';
import type { ProfileScreenContext } from '../../profileContext.ts';
import { OwnActions } from '../actions/OwnActions.tsx';
import { ProfileActions } from '../actions/ProfileActions.tsx';
import { PresenceLine } from './PresenceLine.tsx';

interface ProfileHeadProps {
  person: WorkspaceMember;
  context: ProfileScreenContext;
  profile: MemberProfile;
  badges: ProfileBadgeSet | undefined;
  isOwn: boolean;
  onChanged(): void;
  onEditPictures(): void;
}

const planFamilies = ['plan', 'honor'];

/** Who somebody is, and what one can do with them. */
export function ProfileHead({ person, context, profile, badges, isOwn, onChanged, onEditPictures }: ProfileHeadProps) {
  const { t } = useTranslation('profile');
  const { id: userId, displayName: title, username, avatarUrl, location } = profile;
  const verified = useVerified(userId);
  const { friendship } = useRelation(userId);
  // Owners who show none see their page as others do.
  const pinned = (badges?.showBadges ? badges.showcase : []).filter(
    ({ catalog }) => context.planBadge || !planFamilies.includes(catalog.family),
  );
  return (
    <header className="people-page-head profile-header">
      <VerifiedAvatarFrame
        verified={verified}
        edit={isOwn ? { label: t('camera.changePhoto'), onSelect: onEditPictures } : undefined}
      >
        <MemberAvatar userId={userId} displayName={title} avatarUrl={avatarUrl} size={135} priority="eager" />
      </VerifiedAvatarFrame>
      <div className="people-page-names">
        <h1>
          <span>{title}</span>
          {pinned.length > 0 ? <ProfileBadgeShowcase badges={pinned} /> : <PlanBadge plan={context.planBadge} />}
          {!pinned.some(({ catalog }) => catalog.family === 'founding') && (
            <FoundingBadge kind="FOUNDING_STREAMER" subjectId={userId} />
          )}
        </h1>
        <p>
          {username && <span>@{username}</span>}
          <ProfileLegalName userId={userId} version={profile} />
          {location && <span>{location}</span>}
          {friendship === 'friends' && <span>{t('friend.friends')}</span>}
        </p>
        {!isOwn && <PresenceLine person={person} profile={profile} />}
      </div>
      {isOwn ? (
        <OwnActions profile={profile} />
      ) : (
        <ProfileActions person={person} profile={profile} context={context} onChanged={onChanged} />
      )}
    </header>
  );
}
