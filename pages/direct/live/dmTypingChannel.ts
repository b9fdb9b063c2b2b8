import type { RealtimeChannel } from '@supabase/supabase-js';
import { followTyping, type Typing } from '#chat/live/followTyping.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { kept } from '#shell/kernel/kept.ts';
import { voiceReady } from './broadcastVoiceReady.ts';

type HearVoice = (conversationId: string, messageId: string) => void;

/** Who types in a conversation, and whose recording can now be heard. A page can join its channel once: all who show the conversation share it. */
export const dmTypingChannel = kept('dmTypingChannel', ({ userId, use }) => {
  const getDisplayName = () => use(ownProfileStore).getSnapshot()?.displayName ?? '';
  const followed = new Map<string, { readonly typing: Typing; viewers: number }>();
  const listeners = new Set<HearVoice>();
  return {
    /** Until the answer is called. */
    onVoiceReady(hear: HearVoice): () => void {
      listeners.add(hear);
      return () => void listeners.delete(hear);
    },
    /** Undefined without a backend. Each viewer leaves once. */
    follow(conversationId: string): Typing | undefined {
      const client = serviceBackend.getClient();
      if (!client) return undefined;
      const topic = realtimeTopics.directTyping(conversationId);
      const listen = (channel: RealtimeChannel) =>
        channel.on('broadcast', { event: voiceReady }, ({ payload }) => {
          const messageId: unknown = isRecord(payload) ? payload.messageId : undefined;
          if (isUuid(messageId)) for (const hear of listeners) hear(conversationId, messageId);
        });
      const shared = followed.get(conversationId) ?? {
        typing: followTyping(client, {
          topic,
          userId,
          getDisplayName,
          countsMilliseconds: true,
          lifetime: 4_200,
          listen,
        }),
        viewers: 0,
      };
      followed.set(conversationId, shared);
      shared.viewers += 1;
      return {
        ...shared.typing,
        leave() {
          shared.viewers -= 1;
          if (shared.viewers) return shared.typing.sendTypingStop();
          followed.delete(conversationId);
          shared.typing.leave();
        },
      };
    },
  };
});
