import { useCallback, useDeferredValue, useEffect, useEffectEvent, useMemo, useState } from 'react';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { VirtualList } from '#ui/lists/VirtualList.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../rules/communityAccess.ts';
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
  const { t: tFeed } = useTranslation('feed');
  const [search, setSearch] = useState('');
  const query = useDeferredValue(search);
  const [openId, setOpenId] = useState<string>();
  const found = useMemo(() => searchMembers(members, roles, query), [members, roles, query]);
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
    (member: WorkspaceMember) => (
      <MemberRolesRow member={member} community={community} access={access} onOpen={setOpenId} />
    ),
    [community, access],
  );

  return (
    <div className="communities-member-assignment">
      <div>
        <SearchInput placeholder={t('members.search')} value={search} onChange={setSearch} />
      </div>
      {found.length ? (
        <VirtualList items={found} estimate={61} label={tCommon('communityAdmin.members')} keepId={openId}>
          {draw}
        </VirtualList>
      ) : (
        <ErrorStateCard state="empty" icon="users" title={tFeed('roster.noLoadedMembersMatch')} />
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
