import type { MouseEvent } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import type { CommunityRoleRecord } from '../../records/roleRecord.ts';
import { RoleTag } from '../../roles/RoleTag.tsx';
import { useStatusText } from '../useStatusText.ts';

interface MemberRowProps {
  member: WorkspaceMember;
  role: CommunityRoleRecord | undefined;
  onOpenProfile(event: MouseEvent, member: WorkspaceMember): void;
  onContextMenu(event: MouseEvent, member: WorkspaceMember): void;
}

export function MemberRow({ member, role, onOpenProfile, onContextMenu }: MemberRowProps) {
  const { t } = useTranslation('messaging');
  const { t: tCommunity } = useTranslation('community');
  const { displayName: name, status } = member;
  return (
    <ListRow
      start={
        <MemberAvatar member={member} size={34} imageAlt="">
          <Presence status={status} label={t('members.statusAria', { name, status: t(`presence.${status}`) })} />
        </MemberAvatar>
      }
      title={name}
      mark={
        <>
          {member.isBot && <Tag tone="info">{tCommunity('bots.badge')}</Tag>}
          {/* The heading above names the roles that every community has. */}
          {role && !role.systemKey && <RoleTag role={role} />}
        </>
      }
      detail={useStatusText(member)}
      absent={status === 'offline'}
      onClick={event => onOpenProfile(event, member)}
      onContextMenu={event => onContextMenu(event, member)}
    />
  );
}
