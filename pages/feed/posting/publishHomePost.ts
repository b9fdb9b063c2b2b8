import type { ChannelPlace, MessagePlace } from '#chat/history/channelMessages.ts';
import { findMessage } from '#chat/history/findMessage.ts';
import { messageStore } from '#chat/history/messageStore.ts';
import { type MessageDraft, sendMessage, takeBackMessage } from '#chat/sending/sendMessage.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { feed } from '../items/feed.ts';

/** Nobody is kept any longer from the rest of the window, however large their film. */
const patience = 5_000;

/**
 * Writes into a channel what the home feeds list as well. What the connection holds up goes out by itself later, as every
 * message does. Of a refusal the person has been told, and nothing of it stays in the channel; where only the feeds have
 * refused it, it does.
 */
export async function publishHomePost(
  shell: Shell,
  place: ChannelPlace,
  draft: MessageDraft,
): Promise<'published' | 'inChannel' | 'sending' | 'waiting' | 'refused'> {
  const sent = sendMessage(shell, place, { ...draft, isFeedPost: true });
  if (!sent) return 'refused';
  const delay = followDelay(shell, sent.place);
  const answer = await Promise.race([sent.stored, delay.begins]);
  delay.stop();
  if (typeof answer === 'string') return answer;
  if (answer.ok) {
    void shell.use(feed).bring([answer.data.id], 'items');
    return 'published';
  }
  if (answer.error.code === 'FEED_PUBLICATION_INCOMPLETE') return 'inChannel';
  takeBackMessage(shell, sent.place);
  return 'refused';
}

/** Tells when nobody is there to take the message, or it takes long. */
function followDelay(shell: Shell, place: MessagePlace) {
  const channel = shell.use(messageStore).of(place.channelId);
  const { promise: begins, resolve } = Promise.withResolvers<'sending' | 'waiting'>();
  const timer = setTimeout(resolve, patience, 'sending');
  const look = () => {
    if (findMessage(shell, place)?.localStatus === 'queued_offline') resolve('waiting');
  };
  const unsubscribe = channel.subscribe(look);
  look();
  function stop() {
    clearTimeout(timer);
    unsubscribe();
  }
  return { begins, stop };
}
