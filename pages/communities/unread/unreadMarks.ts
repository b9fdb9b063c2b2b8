import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { countMentionsOf } from '#core/messaging/mentions.ts';
import { createFrameQueue } from '#core/realtime/frameQueue.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { followEach } from '#core/state/followEach.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { kept } from '#shell/kernel/kept.ts';
import { communityStore } from '../joined/communityStore.ts';
import { listWorkspaceChannels } from '../joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { followUnread, type WrittenMessage } from './followUnread.ts';

/** Keeps the unread marks of all communities that the person is in, whether or not a screen shows them. */
export const unreadMarks = kept('unreadMarks', ({ userId, use, attention }) => {
  const communities = use(communityStore);

  function take(written: readonly WrittenMessage[]): void {
    const blocked = use(blockedUserIds).getSnapshot();
    const username = use(ownProfileStore).getSnapshot()?.username ?? '';
    const news = written.filter(
      // Threads have marks of their own.
      ({ author_id, thread_id }) => !thread_id && author_id !== userId && !blocked.includes(author_id),
    );
    for (const [channelId, found] of Map.groupBy(news, message => message.channel_id)) {
      const [{ community_id: communityId } = { community_id: '' }] = found;
      if (attention.isReading(channelId)) continue;
      const mentionCount = found.reduce((sum, { body }) => sum + countMentionsOf(body, { username }), 0);
      communities.markChannelUnread({ communityId, channelId, mentionCount });
      void communities.seekChannels(communityId, [channelId]);
    }
  }

  function countAgain(channelId: string | undefined, isMeant: (channel: WorkspaceChannel) => boolean): void {
    for (const community of communities.getSnapshot()) {
      const isConcerned = (channel: WorkspaceChannel) => (channelId ?? channel.id) === channel.id && isMeant(channel);
      if (listWorkspaceChannels(community).some(isConcerned)) void communities.countUnread(community.id);
    }
  }

  function follow(ids: string): () => void {
    const client = serviceBackend.getClient();
    if (!client) return () => {};
    const queue = createFrameQueue(take);
    const leave = followUnread(client, {
      userId,
      communityIds: ids.split(','),
      onWritten: queue.add,
      // All members hear of it, and only a few of them may have been called there.
      onChanged: channelId => countAgain(channelId, ({ mentions = 0 }) => mentions > 0),
      // What was read here has no mark any more: then it was on another device.
      onRead: channelId => countAgain(channelId, ({ unread = false }) => unread),
      onJoined: () => void communities.countAllUnread(),
    });
    return () => {
      leave();
      queue.stop();
    };
  }

  return {
    start: () =>
      followEach(
        deriveStore({ communities }, parts => listIds(parts.communities)),
        follow,
      ),
  };
});

/** One text for all of them, since a subscription can't change what it asks for. */
function listIds(communities: readonly WorkspaceCommunity[]): readonly string[] {
  const joined = communities.filter(community => community.currentUserMembershipUserId).map(({ id }) => id);
  return joined.length ? [joined.toSorted().join()] : [];
}
