import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';

const refusals = {
  read: failure('ANNOUNCEMENT_FOLLOWING_UNAVAILABLE', 'Announcement following is unavailable.'),
  change: failure('ANNOUNCEMENT_FOLLOWING_FAILED', 'Could not update announcement following.'),
};

interface FollowingNeeds extends Pick<ServiceBackend, 'getClient'> {
  readonly userId: string;
}

/** Whoever follows an announcement channel hears of all that is written there. */
function createAnnouncementFollowService({ getClient, userId }: FollowingNeeds) {
  const followerOf = (channelId: string) => ({ channel_id: channelId, user_id: userId });
  return {
    isFollowing: (channelId: string): Promise<ServiceResult<boolean>> =>
      ask(
        getClient,
        client => client.from('announcement_channel_followers').select('channel_id').match(followerOf(channelId)),
        refusals.read,
        rows => rows.length > 0,
      ),

    /** Answers the new state. */
    setFollowing: (channelId: string, isFollowing: boolean): Promise<ServiceResult<boolean>> =>
      ask(
        getClient,
        client => {
          const followers = client.from('announcement_channel_followers');
          return isFollowing
            ? followers.upsert(followerOf(channelId), { onConflict: 'channel_id,user_id' })
            : followers.delete().match(followerOf(channelId));
        },
        refusals.change,
        () => isFollowing,
      ),
  };
}

export const announcementFollowService = kept('announcementFollowService', ({ userId }) =>
  createAnnouncementFollowService({ ...serviceBackend, userId }),
);
