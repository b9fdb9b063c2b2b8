import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useProfileMedia } from '#people/media/useProfileMedia.ts';
import { useVerified } from '#people/media/useVerified.ts';
import type { FriendPerson } from '#people/relations/friendState.ts';
import { usePeopleSearch } from '#people/search/usePeopleSearch.ts';
import { WhenFailed } from '#shell/notices/WhenFailed.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { StepHeading } from '../../setup/StepHeading.tsx';
import type { Onboarding } from '../flow/useOnboarding.ts';
import { normalizeFollowedUserIds } from '../normalizeFollowedUserIds.ts';
import { Face } from './Face.tsx';
import { useStatusTexts } from './useStatusTexts.ts';

interface FollowStepProps {
  onboarding: Onboarding;
  people: readonly FriendPerson[];
  isWaiting: boolean;
  /** Keeps somebody in the picture whom nobody suggested. */
  onFound(person: FriendPerson): void;
}

const mostShown = 10;

/** People from the communities that the person has joined on the way, and whoever they know by name. */
export function OnboardingFollowStep({ onboarding: { draft, change }, people, isWaiting, onFound }: FollowStepProps) {
  const { t } = useTranslation('common');
  const [query, setQuery] = useState('');
  const found = usePeopleSearch(query);
  const followed = draft.followedUserIds;
  const toggle = (userId: string) =>
    change({
      followedUserIds: followed.includes(userId)
        ? followed.filter(id => id !== userId)
        : normalizeFollowedUserIds([...followed, userId]),
    });
  const suggested = found.state === 'failed' ? [] : people;
  const shown = (found.state === 'there' ? found.data : suggested).slice(0, mostShown);
  const statusTexts = useStatusTexts(shown.map(({ userId }) => userId));
  function explainNobody() {
    if (found.state === 'failed') return <WhenFailed loaded={found} />;
    if (found.state === 'waiting' && isWaiting) return <Skeleton rows={5} />;
    const title = t(found.state === 'there' ? 'onboarding.follow.missing' : 'onboarding.follow.empty');
    return <EmptyRoom scene="bench" title={title} small />;
  }
  return (
    <>
      <StepHeading
        eyebrow={t('onboarding.follow.eyebrow')}
        title={t('onboarding.follow.title')}
        text={t('onboarding.follow.body')}
      />
      <SearchInput placeholder={t('preview.searchPeople')} value={query} onChange={setQuery} />
      {!shown.length && explainNobody()}
      <div className="account-onboarding-rows">
        {shown.map(person => (
          <PersonRow
            key={person.userId}
            person={person}
            says={statusTexts?.get(person.userId)}
            isFollowed={followed.includes(person.userId)}
            onToggle={() => {
              onFound(person);
              toggle(person.userId);
            }}
          />
        ))}
      </div>
    </>
  );
}

interface PersonRowProps {
  person: FriendPerson;
  /** What they have written under their name. */
  says: string | undefined;
  isFollowed: boolean;
  onToggle(): void;
}

function PersonRow({ person, says, isFollowed, onToggle }: PersonRowProps) {
  const { t } = useTranslation('common');
  const { record } = useProfileMedia(person.userId);
  const verified = useVerified(person.userId);
  const name = record?.displayName ?? person.displayName;
  const verb = t(isFollowed ? 'onboarding.follow.following' : 'onboarding.follow.follow');
  return (
    <ListRow
      start={<Face person={person} size={42} />}
      title={name}
      detail={[`@${record?.username ?? person.username}`, says].filter(Boolean).join(' - ')}
      mark={verified && <VerifiedBadge {...verified} size="xs" />}
      end={
        <Button
          size="s"
          kind={isFollowed ? 'quiet' : 'soft'}
          icon={isFollowed ? 'check' : 'userPlus'}
          aria-pressed={isFollowed}
          aria-label={`${verb} · ${name}`}
          onClick={onToggle}
        >
          {verb}
        </Button>
      }
    />
  );
}
