import { readPacket, writePacket } from '../../session/packetContent.ts';
import type { VoiceSession } from '../../session/voiceSession.ts';

const topic = 'zuvan.call.group';

/**
 * Two who talk tell each other in which group they go on with more people. It passes through the room of their call, as
 * nobody else knows that the two calls belong together.
 */
export const tellOfGroup = async ({ service }: Pick<VoiceSession, 'service'>, groupId: string): Promise<void> =>
  void (await service?.publishDataPacket(topic, writePacket({ groupId }), true));

/** Answers the function that ends it. */
export function followGroupNews(
  session: Pick<VoiceSession, 'service' | 'subscribe'>,
  onGroup: (groupId: string, senderId: string) => void,
): () => void {
  let stopReceiving: (() => void) | undefined;
  const stopFollowing = session.subscribe(() => {
    stopReceiving ??= session.service?.subscribeDataPackets(packet => {
      const { groupId } = (packet.topic === topic && readPacket(packet.payload)) || {};
      if (typeof groupId === 'string') onGroup(groupId, packet.senderIdentity);
    });
  });
  return () => {
    stopFollowing();
    stopReceiving?.();
  };
}
