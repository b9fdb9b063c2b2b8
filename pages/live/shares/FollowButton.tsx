import { useStoreValue } from '#core/state/useStoreValue.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { setFollowed } from '#people/relations/listRelationActions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { liveNowText } from '../texts/liveNowText.ts';

interface FollowButtonProps {
  userId: string;
  name: string;
  /** The page is about this person; elsewhere they are one of several. */
  isMain?: boolean;
}

/** Whoever follows somebody hears when they are live again. */
export function FollowButton({ userId, name, isMain = false }: FollowButtonProps) {
  const shell = useShell();
  const { t } = liveNowText.useTexts();
  const isFollowed = useStoreValue(shell.use(followedUsers), followed => followed.includes(userId));
  const look = isMain
    ? ({ kind: isFollowed ? 'default' : 'primary', icon: isFollowed ? 'check' : 'plus' } as const)
    : ({ kind: isFollowed ? 'quiet' : 'default', size: 's' } as const);
  return (
    <Button
      {...look}
      aria-label={t(isFollowed ? 'card.unfollowAria' : 'card.followAria', { name })}
      onClick={() => setFollowed(shell, userId, !isFollowed)}
    >
      {t(isFollowed ? 'card.following' : 'card.follow')}
    </Button>
  );
}
