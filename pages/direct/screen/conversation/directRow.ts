import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import type { MessageEdit } from '#chat/list/messageActions.ts';
import { hasMembers } from '#core/values/hasMembers.ts';

/** One message of a conversation, with its place among the others. While nothing in it changes it stays the same. */
export interface DirectRow {
  /** Stays when the backend gives the message an id of its own. */
  readonly id: string;
  readonly message: WorkspaceMessage;
  readonly isOwn: boolean;
  /** Somebody begins to speak, or goes on after a pause. */
  readonly startsTurn: boolean;
  readonly endsTurn: boolean;
  readonly startsDay: boolean;
  readonly isFirstUnread: boolean;
  readonly original: WorkspaceMessage | undefined;
  /** Its reader is known to have read it. Shown under the newest such message alone. */
  readonly isSeen: boolean;
  /** The newest that the reader has read in a group, if others wrote it. */
  readonly isReadMark: boolean;
  readonly editedText: string | undefined;
  readonly canDelete: boolean;
  /** The reader has blocked who wrote it. */
  readonly isHidden: boolean;
}

interface RowView {
  readonly userId: string;
  readonly firstUnreadId: string | undefined;
  /** Up to then the other person has read, if they let others know. */
  readonly seenUntil: string | undefined;
  readonly lastReadId?: string | undefined;
  readonly edit: MessageEdit | undefined;
  readonly isGroup: boolean;
  /** Whose words don't show. */
  readonly blocked: readonly string[];
}

/** Messages of one person within this time stand together, with one name above them in a group. */
const turnLength = { two: 120_000, group: 180_000 };

export function createDirectRows() {
  let known = new Map<WorkspaceMessage, DirectRow>();

  /** `messages` are those to show; answers may refer to any of `all`. */
  return (messages: readonly WorkspaceMessage[], all: readonly WorkspaceMessage[], view: RowView): DirectRow[] => {
    const messageOf = new Map(all.map(message => [message.id, message]));
    const lastSeen = messages.findLast(
      message => message.authorId === view.userId && !message.deletedAt && isSeen(message, view.seenUntil),
    );
    const startsTurn = (message: WorkspaceMessage, before: WorkspaceMessage | undefined) =>
      !before ||
      before.authorId !== message.authorId ||
      message.id === view.firstUnreadId ||
      [before, message].some(({ replyToMessageId, deletedAt }) => replyToMessageId || deletedAt) ||
      Math.abs(Date.parse(message.createdAt) - Date.parse(before.createdAt)) >
        turnLength[view.isGroup ? 'group' : 'two'];
    const dayOf = ({ createdAt }: WorkspaceMessage) => new Date(createdAt).toDateString();

    const rows = messages.map((message, at): DirectRow => {
      const [before, after] = [messages[at - 1], messages[at + 1]];
      const isOwn = message.authorId === view.userId;
      const isNewDay = !before || dayOf(before) !== dayOf(message);
      const row: DirectRow = {
        id: message.clientMessageId ?? message.id,
        message,
        isOwn,
        startsTurn: isNewDay || startsTurn(message, before),
        endsTurn: !after || dayOf(after) !== dayOf(message) || startsTurn(after, message),
        startsDay: isNewDay,
        isFirstUnread: message.id === view.firstUnreadId,
        original: messageOf.get(message.replyToMessageId ?? ''),
        isSeen: message === lastSeen,
        isReadMark: view.isGroup && !isOwn && message.id === view.lastReadId,
        editedText: message.id === view.edit?.messageId ? view.edit.text : undefined,
        canDelete: isOwn && !message.deletedAt,
        isHidden: view.blocked.includes(message.authorId),
      };
      const last = known.get(message);
      return last && hasMembers(last, row) ? last : row;
    });
    known = new Map(rows.map(row => [row.message, row]));
    return rows;
  };
}

const isSeen = ({ createdAt, localStatus }: WorkspaceMessage, seenUntil: string | undefined) =>
  seenUntil !== undefined && localStatus === 'sent' && Date.parse(seenUntil) >= Date.parse(createdAt);
