import type { MessageReaction } from '../messages/channelMessage.ts';

type Reactions = readonly MessageReaction[];

/** Makes `emoji` the person's one reaction on a message, or takes the reaction back when none is given. */
function setOwnReaction(reactions: Reactions, emoji?: string): Reactions {
  const others = reactions.map(reaction =>
    reaction.reactedByCurrentUser
      ? { ...reaction, count: Math.max(0, reaction.count - 1), reactedByCurrentUser: false }
      : reaction,
  );
  const isListed = others.some(reaction => reaction.emoji === emoji);
  const next = others.map(reaction =>
    reaction.emoji === emoji ? { ...reaction, count: reaction.count + 1, reactedByCurrentUser: true } : reaction,
  );
  if (emoji !== undefined && !isListed) next.push({ emoji, count: 1, reactedByCurrentUser: true });
  return next.filter(reaction => reaction.count > 0);
}

/** The same emoji again takes the reaction back; another one replaces it. */
export const toggleOwnReaction = (reactions: Reactions, emoji: string): Reactions =>
  setOwnReaction(
    reactions,
    reactions.some(reaction => reaction.emoji === emoji && reaction.reactedByCurrentUser) ? undefined : emoji,
  );

/** The most frequent first. */
export const orderReactions = (reactions: Reactions): Reactions =>
  reactions
    .filter(reaction => reaction.count > 0)
    .sort((one, other) => other.count - one.count || (one.emoji < other.emoji ? -1 : 1));

const shown = 8;

/** Lays one emoji's new count over the others. Beyond eight emojis the rarest go, but never the person's own. */
export function updateReaction(
  reactions: Reactions,
  { emoji, count, reactedByCurrentUser }: MessageReaction,
): Reactions {
  const others = reactions.filter(reaction => reaction.emoji !== emoji);
  return orderReactions([...others, { emoji, count, reactedByCurrentUser }]).filter(
    (reaction, place) => place < shown || reaction.reactedByCurrentUser,
  );
}
