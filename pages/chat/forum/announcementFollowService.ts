import { readUserId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { type PlainResult, refusal } from '#core/values/plainResult.ts';

interface AnnouncementFollowing {
  readonly channelId: string;
  readonly userId: string;
  readonly following: boolean;
  /** Only members follow. */
  readonly canFollow: boolean;
}

export interface AnnouncementFollowService {
  /** Answers the new state. */
  setFollowing(change: AnnouncementFollowing): Promise<PlainResult<boolean>>;
  isFollowing(channelId: string, userId: string): Promise<boolean>;
}

export function createAnnouncementFollowService({
  getClient,
  isDemo,
}: Pick<ServiceBackend, 'getClient' | 'isDemo'>): AnnouncementFollowService {
  const demo = new Set<string>();
  const keyOf = (channelId: string, userId: string) => `${channelId} ${userId}`;

  return {
    async setFollowing({ channelId, userId, following, canFollow }) {
      if (!canFollow) return refusal('Join this community before following announcements.');
      if (isDemo) {
        if (following) demo.add(keyOf(channelId, userId));
        else demo.delete(keyOf(channelId, userId));
        return { ok: true, data: following };
      }
      const client = getClient();
      if (!client) return refusal('Announcement following is unavailable.');
      if ((await readUserId(client)) !== userId) return refusal('Sign in again before changing this preference.');
      const follower = { channel_id: channelId, user_id: userId };
      const followers = client.from('announcement_channel_followers');
      const { error } = following
        ? await followers.upsert(follower, { onConflict: 'channel_id,user_id' })
        : await followers.delete().match(follower);
      return error ? refusal('Could not update announcement following.') : { ok: true, data: following };
    },

    async isFollowing(channelId, userId) {
      if (isDemo) return demo.has(keyOf(channelId, userId));
      const followers = getClient()?.from('announcement_channel_followers').select('channel_id');
      const reply = await followers?.match({ channel_id: channelId, user_id: userId }).maybeSingle();
      return Boolean(reply?.data);
    },
  };
}

export const announcementFollowService = createAnnouncementFollowService(serviceBackend);
