import type { WorkspaceChannel } from '#communities/records/workspaceCommunity.ts';
import type { CommunityAccess } from '#communities/rules/communityAccess.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { announcementFollowService } from '../../forum/announcementFollowService.ts';

/** Whether the person follows an announcement channel. Only members can. */
export function useAnnouncementFollowing({ id, type }: WorkspaceChannel, { userId, isVisitor }: CommunityAccess) {
  const locale = useLocale();
  const isAnnouncement = type === 'announcement';
  const following = useLoaded(isAnnouncement ? `${id} ${userId}` : undefined, () =>
    announcementFollowService.isFollowing(id, userId),
  );
  const isFollowing = following.state === 'there' && following.data;

  async function toggle() {
    const change = { channelId: id, userId, following: !isFollowing, canFollow: !isVisitor };
    const answer = await announcementFollowService.setFollowing(change);
    if (!answer.ok) {
      pushFailure(answer.error);
      return;
    }
    following.reload();
    pushToast(
      communityMessagingCopy(locale, answer.data ? 'announcementFollowed' : 'announcementUnfollowed'),
      'success',
    );
  }
  return {
    announcementFollowing: isFollowing,
    onToggleAnnouncementFollowing: isAnnouncement && !isVisitor ? () => void toggle() : undefined,
  };
}
