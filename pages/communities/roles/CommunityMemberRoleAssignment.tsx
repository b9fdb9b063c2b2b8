import { useCallback, useDeferredValue, useEffect, useEffectEvent, useMemo, useState } from 'react';
import type { Translator } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { VirtualList } from '#ui/lists/VirtualList.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { CommunityRoleRecord } from '../records/roleRecord.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../rules/communityPermissions.ts';
import { getMemberRoles } from '../rules/memberRoles.ts';
import { roleDisplayName } from '../rules/roleDisplayName.ts';
import { searchMembers } from '../rules/searchMembers.ts';
import { MemberRoleDialog } from './assignment/MemberRoleDialog.tsx';
import { MemberRolesRow } from './assignment/MemberRolesRow.tsx';
import { memberRoleAssignmentService } from './memberRoleAssignmentService.ts';
import './CommunityMemberRoleAssignment.css';

interface CommunityMemberRoleAssignmentProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  onMemberRolesChanged(memberId: string, roleIds: readonly string[], primaryRoleId: string): void;
  service?: typeof memberRoleAssignmentService;
}

const groupNames = {
  owner: 'members.owners',
  admin: 'members.admins',
  moderator: 'members.moderators',
  member: 'members.online',
} as const;

/** Groups are called by the highest role of those in them. */
function nameGroup(role: CommunityRoleRecord | undefined, t: Translator<'messaging'>): string {
  if (!role) return t(groupNames.member);
  return role.systemKey ? t(groupNames[role.systemKey]) : roleDisplayName(role, t);
}

/** Gives the members of a community their roles, and follows what others give them. Lies in a `ScrollArea`. */
export function CommunityMemberRoleAssignment({
  community,
  access,
  onMemberRolesChanged,
  service = memberRoleAssignmentService,
}: CommunityMemberRoleAssignmentProps) {
  const { id, members, roles } = community;
  const { t } = useTranslation('messaging');
  const { t: tCommon } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const [search, setSearch] = useState('');
  const query = useDeferredValue(search);
  const [openId, setOpenId] = useState<string>();
  const rows = useMemo(() => {
    const groups = Map.groupBy(searchMembers(members, roles, query), member => getMemberRoles(member, { roles })[0]);
    return Array.from(groups)
      .sort(([one], [other]) => (other?.level ?? 0) - (one?.level ?? 0))
      .flatMap(([role, group]) => [{ id: `role ${role?.id}`, role, count: group.length }, ...group]);
  }, [members, roles, query]);
  const open = members.find(member => member.id === openId);

  const follow = useEffectEvent(onMemberRolesChanged);
  useEffect(
    () =>
      service.subscribe(id, ({ memberId, roleIds, primaryRoleId }) => {
        if (primaryRoleId) follow(memberId, roleIds, primaryRoleId);
      }),
    [service, id],
  );

  const draw = useCallback(
    (row: (typeof rows)[number]) =>
      'count' in row ? (
        <GroupHeading count={row.count}>{nameGroup(row.role, t)}</GroupHeading>
      ) : (
        <MemberRolesRow member={row} community={community} access={access} onOpen={setOpenId} />
      ),
    [community, access, t],
  );

  return (
    <div className="communities-member-assignment">
      <div>
        <SearchInput placeholder={t('members.search')} value={search} onChange={setSearch} />
      </div>
      {rows.length ? (
        <VirtualList items={rows} estimate={50} label={tCommon('communityAdmin.members')} keepId={openId}>
          {draw}
        </VirtualList>
      ) : (
        <EmptyRoom scene="telescope" title={tCommunity('roster.noLoadedMembersMatch')} />
      )}
      {open && (
        <MemberRoleDialog
          community={community}
          access={access}
          member={open}
          service={service}
          onClose={() => setOpenId(undefined)}
          onSaved={({ roleId, roleIds = [roleId] }) => {
            onMemberRolesChanged(open.id, roleIds, roleId);
            setOpenId(undefined);
          }}
        />
      )}
    </div>
  );
}
