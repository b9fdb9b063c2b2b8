import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import { announcementFollowService } from './announcementFollowService.ts';

interface FollowNewsButtonProps {
  channelId: string;
  /** Only members follow. */
  isMember: boolean;
}

/** Stands in the header of an announcement channel, if the backend lets people choose: followers hear of all its news. */
export function FollowNewsButton({ channelId, isMember }: FollowNewsButtonProps) {
  const { t } = useTranslation('common');
  const { t: tChat, locale } = useTranslation('messaging');
  const service = useShell().use(announcementFollowService);
  const following = useLoaded(isMember ? channelId : undefined, () => service.isFollowing(channelId));
  const isFollowing = following.state === 'there' && following.data;
  if (following.state === 'failed' && following.error.code === 'NOT_OFFERED') return null;

  async function toggle() {
    if (following.state === 'failed') {
      following.reload();
      return pushFailure(following.error);
    }
    const answer = await service.setFollowing(channelId, !isFollowing);
    if (!answer.ok) return pushFailure(answer.error);
    following.update(() => answer.data);
    const said = answer.data ? 'announcementFollowed' : 'announcementUnfollowed';
    pushToast(communityMessagingCopy(locale, said), 'success');
  }
  return (
    <Button
      size="s"
      icon="bell"
      aria-pressed={isFollowing}
      disabled={following.state === 'waiting'}
      data-tooltip={isMember ? undefined : tChat('channel.followRequiresMembership')}
      onClick={toggle}
    >
      {t(isFollowing ? 'profile.following' : 'profile.follow')}
    </Button>
  );
}
