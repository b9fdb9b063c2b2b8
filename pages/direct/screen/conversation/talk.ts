import type { ChannelPlace } from '#chat/history/channelMessages.ts';
import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';

/** Who wrote the messages of others. The same record as long as nobody is called otherwise. */
export interface Authors {
  nameOf(userId: string): string;
  /** Several may have written: their names stand above what they said. */
  readonly areNamed: boolean;
}

/** What list and composer have to know of a conversation, be it of two people or of more. */
export interface Talk {
  readonly place: ChannelPlace;
  /** The other person's name, or the group's. */
  readonly name: string;
  readonly authors: Authors;
  readonly lastReadMessageId: string | undefined;
  /** Groups don't tell it. */
  readonly lastReadAt?: string | undefined;
  readonly isMuted: boolean;
  /** A stranger has knocked: only the words show, and the stranger learns of no visit. */
  readonly isRequest: boolean;
  /** The other person doesn't want to hear more. */
  readonly isDeclined?: boolean | undefined;
  /** The other person has yet to accept what the reader has asked them. */
  readonly isRequested?: boolean | undefined;
  /** Up to then the other person has read, if they let others know. */
  readonly seenUntil?: string | undefined;
  /** Those of a group come with it. Between two, the person's own history has them. */
  readonly calls?: readonly DirectCallRecord[];
  /** Stands below the messages. */
  readonly note?: string | undefined;
  /** Their names, where nobody has written yet. */
  readonly mutualCommunities?: string | undefined;
  /** Stands where nobody has written yet. */
  readonly firstNote?: string | undefined;
  markRead(messageId: string): Promise<unknown>;
}
