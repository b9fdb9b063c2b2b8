import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { openProfile } from '../../opening/openProfile.ts';
import type { FriendSuggestionRecord } from '../../relations/friendState.ts';
import { askForFriendship } from '../../relations/friendship.ts';
import { PersonRow } from '../../search/PersonRow.tsx';

/** Somebody whom the person may know, and from where. Whoever has no community yet is shown people whom many follow. */
export function FriendSuggestion({ suggestion }: { suggestion: FriendSuggestionRecord }) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { userId, displayName: name, username, mutualCommunityCount: count, followedByCurrentUser } = suggestion;
  const reason = t(followedByCurrentUser ? 'friends.reasonFollowed' : 'friends.reason', { count });
  return (
    <PersonRow
      person={suggestion}
      size={44}
      detail={count ? reason : `@${username}`}
      label={tCommon('context.viewProfile', { name })}
      onOpen={() => void openProfile(shell, userId, suggestion)}
    >
      <IconButton
        icon="plus"
        className="people-add"
        label={tCommon('profile.addFriend')}
        onClick={() => askForFriendship(shell, userId)}
      />
    </PersonRow>
  );
}
