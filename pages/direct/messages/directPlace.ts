import type { ChannelPlace } from '#chat/history/channelMessages.ts';
import type { ChannelMessage } from '#chat/messages/channelMessage.ts';
import { limitMarks } from '#core/values/limitMarks.ts';
import type { DirectMessage } from '../records/directMessage.ts';

/** Where a conversation's messages are kept: beside those of channels, under the same rules. */
export const directPlace = (conversationId: string): ChannelPlace => ({
  communityId: 'direct',
  channelId: conversationId,
});

/** The same for the conversation of a group. */
export const groupPlace = (groupId: string): ChannelPlace => ({ communityId: 'group', channelId: groupId });

export const isGroupPlace = ({ communityId }: Pick<ChannelPlace, 'communityId'>): boolean => communityId === 'group';

/** Conversations aren't numbered: a message's place is the microsecond in which the backend has taken it. */
export function toSequence(createdAt: string): number {
  const microseconds = /\.\d{3}(\d{1,3})/.exec(createdAt)?.[1]?.padEnd(3, '0') ?? '0';
  return Date.parse(createdAt) * 1_000 + Number(microseconds);
}

export function toCreationTime(sequence: number): string {
  const milliseconds = new Date(Math.floor(sequence / 1_000)).toISOString().slice(0, -1);
  return `${milliseconds}${String(sequence % 1_000).padStart(3, '0')}+00:00`;
}

export const toChannelMessage = (message: DirectMessage): ChannelMessage => ({
  ...directPlace(message.conversationId),
  id: message.id,
  authorId: message.authorId,
  body: limitMarks(message.body),
  clientMessageId: message.clientMessageId ?? null,
  sequence: toSequence(message.createdAt),
  createdAt: message.createdAt,
  editedAt: message.editedAt ?? null,
  deletedAt: message.deletedAt ?? null,
  replyToMessageId: message.replyToMessageId ?? null,
  threadId: null,
});
