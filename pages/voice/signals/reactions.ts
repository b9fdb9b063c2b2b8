import { keysOf } from '#core/values/keysOf.ts';

/** What people send across a room without a word, in the order in which it is offered. */
export const reactions = {
  thumbs_up: '👍',
  heart: '❤️',
  celebrate: '🎉',
  laugh: '😂',
  surprised: '😮',
  clap: '👏',
} as const;

export type MeetingReactionKind = keyof typeof reactions;

export const reactionKinds = keysOf(reactions);

export const isReactionKind = (value: unknown): value is MeetingReactionKind =>
  typeof value === 'string' && Object.hasOwn(reactions, value);
