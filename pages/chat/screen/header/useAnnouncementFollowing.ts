import { useEffect, useState } from 'react';
import type { WorkspaceChannel } from '#communities/records/workspaceCommunity.ts';
import type { CommunityAccess } from '#communities/rules/communityAccess.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { announcementFollowService } from '../../forum/announcementFollowService.ts';

/** Whether the person follows an announcement channel. Only members can. */
export function useAnnouncementFollowing({ id, type }: WorkspaceChannel, { userId, isVisitor }: CommunityAccess) {
  const locale = useLocale();
  const isAnnouncement = type === 'announcement';
  const [isFollowing, setFollowing] = useState(false);
  useEffect(() => {
    if (!isAnnouncement) return;
    let isCurrent = true;
    void announcementFollowService.isFollowing(id, userId).then(found => isCurrent && setFollowing(found));
    return () => {
      isCurrent = false;
    };
  }, [isAnnouncement, id, userId]);

  async function toggle() {
    const change = { channelId: id, userId, following: !isFollowing, canFollow: !isVisitor };
    const answer = await announcementFollowService.setFollowing(change);
    if (!answer.ok) {
      pushFailure(answer.error);
      return;
    }
    setFollowing(answer.data);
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
