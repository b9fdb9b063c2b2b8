import { useState } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { FoundingBadge } from '../badges/FoundingBadge.tsx';
import { ProfileCoverImage } from '../media/ProfileCoverImage.tsx';
import { useVerified } from '../media/useVerified.ts';
import { useRelation } from '../relations/relation.ts';
import { OwnStatus } from './OwnStatus.tsx';
import { About } from './parts/About.tsx';
import { CardActions } from './parts/CardActions.tsx';
import { RoleTags } from './parts/RoleTags.tsx';
import { ViewProfile } from './parts/ViewProfile.tsx';
import { usePerson } from './usePerson.ts';
import type { ProfileDetails } from './useProfileDetails.ts';
import './ProfileCard.css';

interface ProfileCardProps {
  member: WorkspaceMember;
  details: ProfileDetails;
}

/** Who somebody is, and what one can do with them. It keeps its size when the details come late. */
export function ProfileCard({ member, details }: ProfileCardProps) {
  const { t } = useTranslation('profile');
  const { t: tMessaging } = useTranslation('messaging');
  const { t: tCommunity } = useTranslation('community');
  const isOwn = useShell().userId === member.userId;
  const relation = useRelation(member.userId);
  const verified = useVerified(member.userId);
  const person = usePerson(member, details.profile);
  const [isLate] = useState(!details.profile && !details.failure);
  const { displayName: name, status, statusText } = person;
  const presence = tMessaging(`presence.${status}`);
  return (
    <>
      <ProfileCoverImage userId={member.userId} fallbackUrl={details.profile?.coverUrl} height="low" />
      <div className="people-head">
        <MemberAvatar member={person} size={72} imageAlt="" priority="eager">
          <Presence status={status} label={t('popover.status', { name, status: presence })} />
        </MemberAvatar>
        <h2>
          <span>{name}</span>
          {verified && <VerifiedBadge {...verified} tabIndex={0} />}
          <FoundingBadge kind="FOUNDING_STREAMER" subjectId={member.userId} small />
        </h2>
        <p>{person.username && `@${person.username}`}</p>
        {!isOwn && <p className="people-status">{statusText || presence}</p>}
        <div className="people-tags">
          {member.isBot && <Tag tone="info">{tCommunity('bots.badge')}</Tag>}
          {relation.friendship === 'friends' && <Tag tone="accent">{t('friend.friends')}</Tag>}
          <RoleTags member={member} />
        </div>
      </div>
      <About details={details} isBlocked={relation.isBlocked} isLate={isLate} />
      {isOwn ? <OwnStatus statusText={statusText} /> : <CardActions member={person} />}
      <ViewProfile member={member} />
    </>
  );
}
