import { useStoreValue } from '#core/state/useStoreValue.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { setFollowed } from '#people/relations/listRelationActions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';

export function FollowButton({ userId, name }: { userId: string; name: string }) {
  const { t } = liveNowText.useTexts();
  const shell = useShell();
  const isFollowed = useStoreValue(shell.use(followedUsers), followed => followed.includes(userId));
  return (
    <Button
      size="s"
      kind={isFollowed ? 'quiet' : 'default'}
      aria-label={t(isFollowed ? 'card.unfollowAria' : 'card.followAria', { name })}
      onClick={() => setFollowed(shell, userId, !isFollowed)}
    >
      {t(isFollowed ? 'card.following' : 'card.follow')}
    </Button>
  );
}
