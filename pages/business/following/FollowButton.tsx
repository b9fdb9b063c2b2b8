import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button, type ButtonProps } from '#ui/controls/Button.tsx';
import { useBusyWork } from '#ui/controls/useBusyWork.ts';
import type { useBusinessFollow } from './useBusinessFollow.ts';

interface FollowButtonProps
  extends Pick<ReturnType<typeof useBusinessFollow>, 'following' | 'change'>,
    Pick<ButtonProps, 'size' | 'kind'> {}

/** There is none until it is known whether the person follows. */
export function FollowButton({ following, change, size, kind = 'primary' }: FollowButtonProps) {
  const { t } = useTranslation('common');
  const { t: tBusiness } = useTranslation('business');
  const { isBusy, click } = useBusyWork(change, undefined);
  if (following.state !== 'there') return null;
  const isFollowed = following.data.data.following;
  return (
    <Button
      size={size}
      kind={isFollowed ? 'default' : kind}
      icon={isFollowed ? 'check' : undefined}
      aria-pressed={isFollowed}
      aria-label={tBusiness(isFollowed ? 'follow.stop' : 'follow.begin')}
      busy={isBusy}
      onClick={click}
    >
      {isBusy ? tBusiness('follow.busy') : t(isFollowed ? 'profile.following' : 'profile.follow')}
    </Button>
  );
}
