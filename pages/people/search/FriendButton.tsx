import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button, type ButtonProps } from '#ui/controls/Button.tsx';
import { useRelation } from '../relations/relation.ts';
import type { PersonSearchResult } from './peopleSearchService.ts';
import type { PersonActionHandlers } from './usePersonActions.ts';

interface FriendButtonProps extends Pick<PersonActionHandlers, 'onAddFriend'>, Pick<ButtonProps, 'kind'> {
  person: Pick<PersonSearchResult, 'userId' | 'friendRequestAllowed' | 'isFriend'>;
}

/** The next step towards a friendship with somebody who was found. Nothing for friends. */
export function FriendButton({ person, onAddFriend, kind }: FriendButtonProps) {
  const { t } = useTranslation('common');
  const { t: tProfile } = useTranslation('profile');
  const { t: tNotice } = useTranslation('notifications');
  const { userId, friendRequestAllowed, isFriend } = person;
  const { friendship } = useRelation(userId);
  if (isFriend || friendship === 'friends') return null;
  const isPending = friendship === 'outgoing';
  const labels = {
    none: t('profile.addFriend'),
    incoming: tNotice('desktop.accept'),
    outgoing: tProfile('friend.sent'),
  };
  return (
    <Button
      kind={kind}
      size="s"
      icon={isPending ? undefined : 'plus'}
      disabled={friendship === 'none' && !friendRequestAllowed}
      // A disabled button would lose the focus with the press that sends the request.
      aria-disabled={isPending}
      onClick={() => (isPending ? undefined : onAddFriend(userId))}
    >
      {labels[friendship]}
    </Button>
  );
}
