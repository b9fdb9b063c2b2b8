import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { communityStore } from '../../joined/communityStore.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getCommunityAccess } from '../../rules/communityAccess.ts';
import { memberRoleAssignmentService } from '../memberRoleAssignmentService.ts';
import { MemberRoleDialog } from './MemberRoleDialog.tsx';

interface MemberRolesHostProps extends DialogProps {
  community: WorkspaceCommunity;
  member: WorkspaceMember;
}

/** Changes somebody's roles from wherever they are listed. */
export function MemberRolesHost({ community, member, onClose }: MemberRolesHostProps) {
  const { use, userId } = useShell();
  return (
    <MemberRoleDialog
      community={community}
      access={getCommunityAccess(userId, community)}
      member={member}
      service={memberRoleAssignmentService}
      onClose={onClose}
      onSaved={({ roleId, roleIds = [roleId] }) => {
        use(communityStore).changeCommunityMembers(community.id, new Map([[member.userId, { roleId, roleIds }]]));
        onClose();
      }}
    />
  );
}
