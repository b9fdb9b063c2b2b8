import type { CommunityRoleRecord } from '#communities/records/roleRecord.ts';
import type { WorkspaceCommunity, WorkspaceMember } from '#communities/records/workspaceCommunity.ts';
import { channelMessageIdentityKey } from '#shell/communities/messageRules.ts';
import type { WorkspaceMessage } from '#shell/communities/workspaceMessage.ts';

/** What one row of a channel shows. As long as nothing in it changes it stays the same record, and isn't drawn again. */
export interface MessageRow {
  /** Stays when the backend gives the message an id of its own. */
  readonly id: string;
  readonly message: WorkspaceMessage;
  /** Undefined when the community knows no such member. */
  readonly member: WorkspaceMember | undefined;
  readonly role: CommunityRoleRecord | undefined;
  readonly replyToMessage: WorkspaceMessage | undefined;
  readonly replyToMember: WorkspaceMember | undefined;
}

type RowCommunity = Pick<WorkspaceCommunity, 'members' | 'roles'>;

/** Makes the rows of a channel, and takes over from the last ones all that still hold. */
export function createRowBuilder() {
  let known = new Map<string, MessageRow>();
  let members: RowCommunity['members'] = [];
  let memberOf = new Map<string, WorkspaceMember>();

  return (messages: readonly WorkspaceMessage[], community: RowCommunity): readonly MessageRow[] => {
    if (members !== community.members) {
      members = community.members;
      memberOf = new Map(members.map(member => [member.userId, member]));
    }
    const roleOf = new Map(community.roles.map(role => [role.id, role]));
    const messageOf = new Map(messages.map(message => [message.id, message]));
    const rows = messages.map((message): MessageRow => {
      const member = memberOf.get(message.authorId);
      const replyToMessage = messageOf.get(message.replyToMessageId ?? '');
      const row = {
        id: channelMessageIdentityKey(message) ?? message.id,
        message,
        member,
        role: roleOf.get(member?.roleId ?? ''),
        replyToMessage,
        replyToMember: memberOf.get(replyToMessage?.authorId ?? ''),
      };
      const last = known.get(row.id);
      return last && isSame(last, row) ? last : row;
    });
    known = new Map(rows.map(row => [row.id, row]));
    return rows;
  };
}

const isSame = (one: MessageRow, other: MessageRow) =>
  (Object.keys(other) as (keyof MessageRow)[]).every(key => one[key] === other[key]);
