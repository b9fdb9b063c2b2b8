import { bridge } from '#core/bridge/bridge.ts';

/** Shows where people talk in a small window of its own. It is remembered by the conversation or channel, not by the call. */
export const openCallWindow = (type: 'voice' | 'video', id: string): void =>
  void bridge()?.companion?.openWindow({ type, conversationId: id, callId: id });
