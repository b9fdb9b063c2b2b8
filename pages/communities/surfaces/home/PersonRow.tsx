import type { MouseEvent } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';

interface PersonRowProps {
  member: WorkspaceMember;
  onOpen(event: MouseEvent, member: WorkspaceMember): void;
}

export const PersonRow = ({ member, onOpen }: PersonRowProps) => (
  <ListRow
    start={<MemberAvatar member={member} size={34} imageAlt="" />}
    title={member.displayName}
    detail={`@${member.username}`}
    onClick={event => onOpen(event, member)}
  />
);
