import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { communityStore } from '../../joined/communityStore.ts';
import { useCommunity } from '../../joined/useCommunity.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getCommunityAccess } from '../../rules/communityPermissions.ts';
import { memberRoleAssignmentService } from '../memberRoleAssignmentService.ts';
import { MemberRoleDialog } from './MemberRoleDialog.tsx';

interface MemberRolesHostProps extends DialogProps {
  community: WorkspaceCommunity;
  member: WorkspaceMember;
}

/** Changes somebody's roles from wherever they are listed. */
export function MemberRolesHost({ community: opened, member: chosen, onClose }: MemberRolesHostProps) {
  const { use, userId } = useShell();
  const community = useCommunity(opened.id) ?? opened;
  const member = community.members.find(one => one.userId === chosen.userId) ?? chosen;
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
