import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { FriendButton } from './FriendButton.tsx';
import type { PersonSearchResult } from './peopleSearchService.ts';
import type { PersonActionHandlers } from './usePersonActions.ts';

interface FoundPersonActionsProps extends PersonActionHandlers {
  person: Pick<PersonSearchResult, 'userId' | 'friendRequestAllowed' | 'isFriend'>;
}

/** What can be done with somebody who was found: become friends, and write to them. */
export function FoundPersonActions({ person, onAddFriend, onMessagePerson }: FoundPersonActionsProps) {
  const { t } = useTranslation('common');
  return (
    <>
      <FriendButton kind="soft" person={person} onAddFriend={onAddFriend} />
      {onMessagePerson && (
        <IconButton icon="send" size="s" label={t('profile.message')} onClick={() => onMessagePerson(person.userId)} />
      )}
    </>
  );
}
