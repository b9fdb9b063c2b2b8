import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';

export const voiceReady = 'voice_ready';

/** Tells whoever has the conversation open that a recording can be heard. Some applications look for it only then. */
export function broadcastVoiceReady(conversationId: string, messageId: string): void {
  const topic = `realtime:${realtimeTopics.directTyping(conversationId)}`;
  const channel = serviceBackend
    .getClient()
    ?.getChannels()
    .find(open => open.topic === topic);
  void channel?.send({ type: 'broadcast', event: voiceReady, payload: { messageId } });
}
