import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import type { MemberProfile } from '../../records/memberProfile.ts';
import { noCards, type ProfileActivityCardSet } from '../profileCards.ts';
import type { ProfileScreenContext } from '../profileContext.ts';
import { profileSections } from '../profilePlaces.ts';
import { profileScreenService } from '../profileScreenService.ts';
import { MoreActions } from './actions/MoreActions.tsx';
import { ActiveDays } from './open/ActiveDays.tsx';
import { ProfileRecentActivity } from './open/ProfileRecentActivity.tsx';
import { UnreadCards } from './open/UnreadCards.tsx';
import { ProfileFrame } from './ProfileFrame.tsx';
import './ClosedProfile.css';

interface ClosedProfileProps {
  person: WorkspaceMember;
  context: ProfileScreenContext;
  profile: MemberProfile;
  /** What whoever was let in may see. */
  cards: ProfileActivityCardSet | undefined;
  onChanged(): void;
}

const requests = {
  available: { action: 'send', label: 'page.askToFollow', kind: 'primary' },
  pending: { action: 'cancel', label: 'page.withdraw', kind: 'default' },
  approved: { action: 'leave', label: 'page.stopFollowing', kind: 'default' },
} as const;

/** A private profile: name and picture, and a door at which one can knock. Whoever was let in sees the posts. */
export function ClosedProfile({ person, context, profile, cards = noCards, onChanged }: ClosedProfileProps) {
  const { t } = useTranslation('profile');
  const { identity, followRequest = 'available' } = context;
  const { displayName: title, username } = identity ?? profile;
  const { action, label, kind } = requests[followRequest];
  // Their posts come with the profile, which the backend may keep back all the same.
  const arePostsKnown = context.approvedPosts && !profile.privacyRestricted;

  async function changeRequest() {
    const answer = await profileScreenService.setPrivateFollowRequest(person.userId, action);
    if (!answer.ok) pushFailure(answer.error);
    onChanged();
  }
  return (
    <ProfileFrame name={title} mode={followRequest === 'approved' ? 'private-approved' : 'private'}>
      <ScrollArea>
        <PlaceCover seed={person.userId} height="page" fade />
        <header className="people-page-head profile-header">
          <MemberAvatar
            userId={person.userId}
            displayName={title}
            avatarUrl={identity?.avatarUrl ?? person.avatarUrl}
            size={96}
            priority="eager"
          />
          <h1>{title}</h1>
          {username && <p>@{username}</p>}
          {/* biome-ignore lint/a11y/useSemanticElements: these are buttons, not fields */}
          <div className="people-page-actions" role="group" aria-label={t('page.actions')}>
            {/* Another button with each step: a double press doesn't take back what it has just asked. */}
            <Button key={action} kind={kind} disabled={!context.followRequest} onClick={changeRequest}>
              {t(label)}
            </Button>
            <MoreActions person={person} context={context} onChanged={onChanged} />
          </div>
        </header>
        {context.approvedMedia && (
          <SlotPlace slot={profileSections} props={{ userId: person.userId, isOwn: false, cards: cards.cards }} />
        )}
        {followRequest === 'approved' ? (
          <div className="people-page-sections">
            {cards === noCards && <UnreadCards onRetry={onChanged} />}
            <ActiveDays days={cards.activity} access={cards.cards.activity} />
            {arePostsKnown && <ProfileRecentActivity profile={profile} access />}
            {!context.approvedPosts && !context.approvedMedia && (
              <EmptyRoom scene="bench" title={t('page.noActivity')} text={t('page.noActivityBody')} />
            )}
          </div>
        ) : (
          <EmptyRoom
            scene="door"
            title={t('page.private')}
            text={t(followRequest === 'pending' ? 'page.pending' : 'page.privateBody', { name: title })}
            {...(followRequest === 'pending' && { verb: t('page.checkAgain'), onAct: onChanged })}
          />
        )}
      </ScrollArea>
    </ProfileFrame>
  );
}
