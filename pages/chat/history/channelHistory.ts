import {
  channelMessageIdentityKey,
  compareChannelMessages,
  isSameChannelMessage,
  mergeIncomingChannelMessage,
  toMessageTombstone,
} from './messageRules.ts';
import type { IncomingMessage, WorkspaceMessage } from './workspaceMessage.ts';

/** What a page shows of a channel: a stretch of its messages without a gap, and everything not sent yet. */
export interface ChannelHistory {
  /** The oldest first. */
  readonly messages: readonly WorkspaceMessage[];
  readonly hasOlder: boolean;
  /** The stretch lies in the past: what arrives joins it only once the gap has been read. */
  readonly hasNewer: boolean;
  /** What is stale is shown, but others may have written since. */
  readonly status: 'idle' | 'loading' | 'ready' | 'stale' | 'failed';
}

export const emptyHistory: ChannelHistory = { messages: [], hasOlder: false, hasNewer: false, status: 'idle' };

/** Adds a message at its place, or lays it over the copies that are there: a placeholder and an echo become one. */
export function putMessage(
  messages: readonly WorkspaceMessage[],
  incoming: IncomingMessage,
): readonly WorkspaceMessage[] {
  const copies = messages.filter(message => isSameChannelMessage(message, incoming));
  const [first, ...more] = copies;
  const message = first
    ? mergeIncomingChannelMessage(more.reduce(mergeIncomingChannelMessage, first), incoming)
    : asNew(incoming);
  if (message === first && !more.length) return messages;
  const others = first ? messages.filter(other => !copies.includes(other)) : messages;
  const before = others.findLastIndex(other => compareChannelMessages(other, message) < 0);
  return others.toSpliced(before + 1, 0, message);
}

const asNew = (message: IncomingMessage): WorkspaceMessage =>
  message.deletedAt ? toMessageTombstone(message) : { ...message, reactions: message.reactions ?? [] };

export interface HistoryPage {
  /** The oldest first. */
  readonly messages: readonly IncomingMessage[];
  readonly hasOlder: boolean;
  readonly hasNewer: boolean;
}

export interface JoinOptions {
  /** Nothing is missing between the page and the history. Else the page takes the history's place. */
  joins: boolean;
  /** What was shown when the page was asked for. Of these, whatever the page should hold and doesn't was removed. */
  shownIds?: ReadonlySet<string>;
}

export function joinPage(history: ChannelHistory, page: HistoryPage, { joins, shownIds }: JoinOptions): ChannelHistory {
  const [first] = page.messages;
  const last = page.messages.at(-1);
  const isOlder = (message: WorkspaceMessage) => first !== undefined && compareChannelMessages(message, first) < 0;
  const isNewer = (message: WorkspaceMessage) => last !== undefined && compareChannelMessages(message, last) > 0;
  const isOutside = (message: WorkspaceMessage) =>
    first ? (page.hasOlder && isOlder(message)) || (page.hasNewer && isNewer(message)) : page.hasOlder || page.hasNewer;

  const known = indexMessages(history.messages);
  const merged = page.messages.map(incoming => {
    const stored = known.find(incoming);
    if (!stored) return asNew(incoming);
    // Those at hand have their addresses.
    const attachments = stored.attachments ?? incoming.attachments;
    return mergeIncomingChannelMessage(stored, { ...incoming, attachments });
  });
  const received = indexMessages(page.messages);
  const kept = history.messages.filter(message => {
    if (received.find(message)) return false;
    if (message.localStatus !== 'sent') return true;
    if (isOutside(message) || message.deletedAt) return joins;
    return shownIds !== undefined && !shownIds.has(message.id);
  });
  const sent = kept.filter(message => message.localStatus === 'sent');
  const goesOnBefore = joins && (!first || sent.some(isOlder));
  const goesOnAfter = joins && (!last || sent.some(isNewer));
  return {
    messages: [...kept, ...merged].sort(compareChannelMessages),
    hasOlder: page.hasOlder && (!goesOnBefore || history.hasOlder),
    hasNewer: page.hasNewer && (!goesOnAfter || history.hasNewer),
    status: 'ready',
  };
}

function indexMessages<Message extends IncomingMessage>(messages: readonly Message[]) {
  const ids = new Map(messages.map(message => [message.id, message]));
  const keys = new Map(messages.map(message => [channelMessageIdentityKey(message), message]));
  keys.delete(undefined);
  return {
    find: (message: IncomingMessage) => ids.get(message.id) ?? keys.get(channelMessageIdentityKey(message)),
  };
}

/** Lets go of what lies furthest from the end that people look at. What wasn't sent yet always stays. */
export function trimHistory(history: ChannelHistory, length: number, keep: 'newest' | 'oldest'): ChannelHistory {
  const sent = history.messages.filter(message => message.localStatus === 'sent');
  if (sent.length <= length) return history;
  const gone = new Set(keep === 'newest' ? sent.slice(0, -length) : sent.slice(length));
  const messages = history.messages.filter(message => !gone.has(message));
  return { ...history, messages, ...(keep === 'newest' ? { hasOlder: true } : { hasNewer: true }) };
}

/** Ends the stretch at a place behind which something is missing. */
export const cutHistory = (history: ChannelHistory, lastSequence: number): ChannelHistory => ({
  ...history,
  messages: history.messages.filter(message => (message.sequence ?? 0) <= lastSequence),
  hasNewer: true,
});

/** Only what was not sent yet stays. */
export const forgetHistory = ({ messages }: ChannelHistory): ChannelHistory => ({
  ...emptyHistory,
  messages: messages.filter(message => message.localStatus !== 'sent'),
});
