import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { FriendSuggestionRecord } from '../../relations/friendState.ts';
import { askForFriendship } from '../../relations/friendship.ts';
import { SuggestedPerson } from '../SuggestedPerson.tsx';

/** Somebody who may become a friend. */
export function FriendSuggestionCard({ suggestion }: { suggestion: FriendSuggestionRecord }) {
  const { t } = useTranslation('common');
  const shell = useShell();
  return (
    <SuggestedPerson person={suggestion}>
      <IconButton
        icon="plus"
        className="people-add"
        label={t('profile.addFriend')}
        onClick={() => askForFriendship(shell, suggestion.userId)}
      />
    </SuggestedPerson>
  );
}
