import type { WorkspaceMessage } from './workspaceMessage.ts';

/* When two copies are one message, what becomes of them, and which message comes first. */

export const matchesMessageRef = (message: WorkspaceMessage, id: string, clientMessageId?: string | null): boolean =>
  message.id === id || (Boolean(clientMessageId) && message.clientMessageId === clientMessageId);

/** The same for every copy of a message that a client has sent. */
export const channelMessageIdentityKey = ({
  channelId,
  authorId,
  clientMessageId,
}: WorkspaceMessage): string | undefined =>
  clientMessageId ? JSON.stringify([channelId, authorId, clientMessageId]) : undefined;

export function isSameChannelMessage(one: WorkspaceMessage, other: WorkspaceMessage): boolean {
  if (one.channelId !== other.channelId) return false;
  if (one.id === other.id) return true;
  const key = channelMessageIdentityKey(one);
  return key !== undefined && key === channelMessageIdentityKey(other);
}

/** A deleted message keeps its place, and nothing else. */
export const toMessageTombstone = (message: WorkspaceMessage): WorkspaceMessage => ({
  id: message.id,
  clientMessageId: message.clientMessageId,
  channelId: message.channelId,
  authorId: message.authorId,
  createdAt: message.createdAt,
  deletedAt: message.deletedAt,
  sequence: message.sequence,
  localOrder: message.localOrder,
  threadId: message.threadId,
  body: '',
  attachments: [],
  reactions: [],
  localStatus: 'sent',
});

/**
 * What a newly arrived copy makes of the one at hand. A deletion is final, a later edit stays, and nothing known gets
 * lost to a copy that doesn't know it: the backend's answer to a send may come after the realtime copy.
 */
export function mergeIncomingChannelMessage(stored: WorkspaceMessage, incoming: WorkspaceMessage): WorkspaceMessage {
  const merged = { ...stored, ...withoutUnknown(incoming) };
  if (stored.deletedAt || incoming.deletedAt) {
    return toMessageTombstone({ ...merged, deletedAt: stored.deletedAt ?? incoming.deletedAt });
  }
  const editedAt = timeOf(stored.editedAt);
  if (editedAt > Number.NEGATIVE_INFINITY && editedAt > timeOf(incoming.editedAt)) {
    return { ...merged, body: stored.body, editedAt: stored.editedAt };
  }
  return merged;
}

function withoutUnknown(message: WorkspaceMessage): Partial<WorkspaceMessage> {
  const { clientMessageId, sequence, ...rest } = message;
  const known = Object.fromEntries(Object.entries(rest).filter(([, value]) => value !== undefined));
  return { ...known, ...(clientMessageId && { clientMessageId }), ...(sequence !== null && { sequence }) };
}

const timeOf = (text: string | null | undefined): number => {
  const time = Date.parse(text ?? '');
  return Number.isNaN(time) ? Number.NEGATIVE_INFINITY : time;
};

/**
 * Orders the messages of one channel: first those older than the backend's numbering, then by its numbers, then what
 * this page has sent and the backend hasn't numbered yet. Device clocks decide nothing between different devices.
 */
export function compareChannelMessages(one: WorkspaceMessage, other: WorkspaceMessage): number {
  return (
    groupOf(one) - groupOf(other) ||
    (one.sequence ?? 0) - (other.sequence ?? 0) ||
    (one.localOrder ?? 0) - (other.localOrder ?? 0) ||
    compareTexts(one.createdAt, other.createdAt) ||
    compareTexts(one.id, other.id)
  );
}

const groupOf = ({ sequence, localOrder }: WorkspaceMessage) =>
  sequence !== null ? 1 : localOrder !== undefined ? 2 : 0;

const compareTexts = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0);
