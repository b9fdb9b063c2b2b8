import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useRelation } from '../relations/relation.ts';
import type { FoundPerson } from './peopleSearch.ts';
import type { PersonActionHandlers } from './usePersonActions.ts';

type FoundFriend = Pick<FoundPerson, 'userId' | 'friendRequestAllowed' | 'isFriend'>;

/** The next step towards somebody who was found. */
export function PersonActions({
  person,
  onAddFriend,
  onMessagePerson,
}: PersonActionHandlers & { person: FoundFriend }) {
  const { t } = useTranslation('common');
  const { t: tProfile } = useTranslation('profile');
  const { userId, friendRequestAllowed, isFriend } = person;
  const { friendship } = useRelation(userId);
  const [isAsking, setIsAsking] = useState(false);

  async function add() {
    setIsAsking(true);
    await onAddFriend(userId);
    setIsAsking(false);
  }
  const label = {
    none: t('profile.addFriend'),
    incoming: tProfile('friend.accept'),
    outgoing: t('socialError.friendPending'),
    friends: '',
  }[friendship];
  return (
    <>
      {!isFriend && friendship !== 'friends' && (
        <Button
          kind="soft"
          size="s"
          busy={isAsking}
          disabled={friendship === 'outgoing' || (friendship === 'none' && !friendRequestAllowed)}
          onClick={() => void add()}
        >
          {label}
        </Button>
      )}
      {onMessagePerson && (
        <IconButton icon="send" size="s" label={t('profile.message')} onClick={() => onMessagePerson(userId)} />
      )}
    </>
  );
}
