import type { CommunityRoleRecord } from '#communities/records/roleRecord.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';
import { hasMembers } from '#core/values/hasMembers.ts';
import { channelMessageIdentityKey } from '../../history/messageRules.ts';
import type { WorkspaceMessage } from '../../history/workspaceMessage.ts';
import type { MessageEdit } from '../messageActions.ts';

/** What one row of a channel shows. While nothing in it changes it stays the same record, and isn't drawn again. */
export interface MessageRow {
  /** Stays when the backend gives the message an id of its own. */
  readonly id: string;
  readonly message: WorkspaceMessage;
  /** Undefined when the community knows no such member. */
  readonly member: WorkspaceMember | undefined;
  /** None for those who hold only what everybody has. */
  readonly role: CommunityRoleRecord | undefined;
  /** Undefined also when the message isn't at hand. */
  readonly original: WorkspaceMessage | undefined;
  readonly originalMember: WorkspaceMember | undefined;
  /** Those whose faces stand below it: the latest to write in its thread. */
  readonly answerers: readonly WorkspaceMember[];
  /** The reader has blocked who wrote it. */
  readonly isHidden: boolean;
  readonly isOriginalHidden: boolean;
  readonly isOwn: boolean;
  readonly isFirstUnread: boolean;
  readonly isHighlighted: boolean;
  /** What its author changes it to; undefined while nobody does. */
  readonly editedText: string | undefined;
  readonly canDelete: boolean;
}

interface RowView {
  readonly community: Pick<WorkspaceCommunity, 'members' | 'roles'>;
  readonly currentUserId: string;
  readonly blockedUserIds: readonly string[];
  readonly canModerate: boolean;
  readonly firstUnreadId: string | undefined;
  readonly highlightedMessageId: string | undefined;
  readonly edit: MessageEdit | undefined;
}

/** Makes the rows of a channel, and takes over from the last ones all that still hold. */
export function createRowBuilder() {
  let rows: readonly MessageRow[] = [];
  let known = new Map<WorkspaceMessage, MessageRow>();
  let lastView: RowView | undefined;
  let members: readonly WorkspaceMember[] = [];
  let memberOf = new Map<string, WorkspaceMember>();

  /** `messages` are those to show; answers may refer to any of `all`. */
  return (
    messages: readonly WorkspaceMessage[],
    all: readonly WorkspaceMessage[],
    view: RowView,
  ): readonly MessageRow[] => {
    const { community, currentUserId, canModerate } = view;
    const isSameView = lastView !== undefined && hasMembers(lastView, view);
    lastView = view;
    if (members !== community.members) {
      members = community.members;
      memberOf = new Map(members.map(member => [member.userId, member]));
    }
    const roleOf = new Map(community.roles.map(role => [role.id, role]));
    const messageOf = new Map(all.map(message => [message.id, message]));
    const isBlocked = (userId: string | undefined) =>
      userId !== undefined && userId !== currentUserId && view.blockedUserIds.includes(userId);

    const findAnswerers = ({ thread }: WorkspaceMessage) =>
      (thread?.authorIds ?? []).flatMap(id => (isBlocked(id) ? [] : (memberOf.get(id) ?? [])));

    const next = messages.map((message): MessageRow => {
      const original = messageOf.get(message.replyToMessageId ?? '');
      const last = known.get(message);
      // Of thousands of rows, a new message changes none.
      if (last && isSameView && last.original === original) return last;
      const member = memberOf.get(message.authorId);
      const role = roleOf.get(member?.roleId ?? '');
      const isOwn = message.authorId === currentUserId;
      const row = {
        id: channelMessageIdentityKey(message) ?? message.id,
        message,
        member,
        role: role?.isDefault ? undefined : role,
        original,
        originalMember: memberOf.get(original?.authorId ?? ''),
        answerers: reuseKnown(last?.answerers, findAnswerers(message)),
        isHidden: isBlocked(message.authorId),
        isOriginalHidden: isBlocked(original?.authorId),
        isOwn,
        isFirstUnread: message.id === view.firstUnreadId,
        isHighlighted: message.id === view.highlightedMessageId,
        editedText: message.id === view.edit?.messageId ? view.edit.text : undefined,
        canDelete: (isOwn || canModerate) && !message.deletedAt,
      };
      return last && hasMembers(last, row) ? last : row;
    });
    if (next.length === rows.length && next.every((row, at) => row === rows[at])) return rows;
    rows = next;
    known = new Map(rows.map(row => [row.message, row]));
    return rows;
  };
}
