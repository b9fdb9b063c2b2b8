import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

interface AnnouncementFollowing {
  readonly channelId: string;
  readonly userId: string;
  readonly following: boolean;
  /** Only members follow. */
  readonly canFollow: boolean;
}

export interface AnnouncementFollowService {
  /** Answers the new state. */
  setFollowing(change: AnnouncementFollowing): Promise<ServiceResult<boolean>>;
  isFollowing(channelId: string, userId: string): Promise<ServiceResult<boolean>>;
}

const notMember = failure('PERMISSION_DENIED', 'Join this community before following announcements.');
const readFailed = failure('ANNOUNCEMENT_FOLLOW_FAILED', 'Could not read who follows an announcement channel.');
const updateFailed = failure('ANNOUNCEMENT_FOLLOW_FAILED', 'Could not update announcement following.');

export function createAnnouncementFollowService({
  getClient,
  isDemo,
}: Pick<ServiceBackend, 'getClient' | 'isDemo'>): AnnouncementFollowService {
  const demo = new Set<string>();
  const keyOf = (channelId: string, userId: string) => `${channelId} ${userId}`;

  return {
    async setFollowing({ channelId, userId, following, canFollow }) {
      if (!canFollow) return notMember;
      if (isDemo) {
        if (following) demo.add(keyOf(channelId, userId));
        else demo.delete(keyOf(channelId, userId));
        return { ok: true, data: following };
      }
      const follower = { channel_id: channelId, user_id: userId };
      return ask(
        getClient,
        client => {
          const followers = client.from('announcement_channel_followers');
          return following
            ? followers.upsert(follower, { onConflict: 'channel_id,user_id' })
            : followers.delete().match(follower);
        },
        updateFailed,
        () => following,
      );
    },

    async isFollowing(channelId, userId) {
      if (isDemo) return { ok: true, data: demo.has(keyOf(channelId, userId)) };
      const follower = { channel_id: channelId, user_id: userId };
      return ask(
        getClient,
        client => client.from('announcement_channel_followers').select('channel_id').match(follower),
        readFailed,
        rows => rows.length > 0,
      );
    },
  };
}

export const announcementFollowService = createAnnouncementFollowService(serviceBackend);
