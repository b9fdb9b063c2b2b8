import { channelReadPosition } from '#chat/messages/channelReadPosition.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import { ask } from '#core/backend/ask.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';

/** What is written beside a room is as fleeting as what is said in it. */
export const messageLifetime = 30 * 60_000;

const notRead = failure('READ_STATE_FAILED', 'The last message beside a voice room could not be read.');

interface Newest {
  readonly id: string;
  readonly sequence: number;
  readonly created_at: string;
}

const readNewest = (channel_id: string) =>
  ask(
    serviceBackend.getClient,
    client =>
      client
        .from('messages')
        .select('id, sequence, created_at')
        .match({ channel_id })
        .is('deleted_at', null)
        .order('sequence', { ascending: false })
        .limit(1),
    notRead,
    (rows: readonly Newest[]) => rows,
  );

/** What no longer shows beside a voice room counts as read: its mark would lead to nothing. */
export const fadingMarks = kept('fadingMarks', ({ use }) => ({
  start(): () => void {
    const communities = use(communityStore);
    /** By channel, until the mark has gone. */
    const timers = new Map<string, ReturnType<typeof setTimeout> | undefined>();

    async function look(communityId: string, channelId: string): Promise<void> {
      const answer = await readNewest(channelId);
      if (!timers.has(channelId)) return;
      const [newest] = answer.ok ? answer.data : [];
      const age = newest ? serverClock.now() - Date.parse(newest.created_at) : messageLifetime;
      if (!answer.ok || age < messageLifetime) {
        const wait = answer.ok ? messageLifetime - age : messageLifetime;
        timers.set(channelId, setTimeout(look, wait, communityId, channelId));
        return;
      }
      timers.delete(channelId);
      if (newest)
        void use(channelReadPosition).markRead({ channelId, messageId: newest.id, sequence: newest.sequence });
      communities.clearChannelUnread({ communityId, channelId });
    }

    function follow(): void {
      for (const community of communities.getSnapshot()) {
        for (const { id, type, unread } of listWorkspaceChannels(community)) {
          if (type !== 'voice' || Boolean(unread) === timers.has(id)) continue;
          clearTimeout(timers.get(id));
          if (!unread) timers.delete(id);
          else {
            timers.set(id, undefined);
            void look(community.id, id);
          }
        }
      }
    }
    const stop = communities.subscribe(follow);
    follow();
    return () => {
      stop();
      for (const timer of timers.values()) clearTimeout(timer);
      timers.clear();
    };
  },
}));
