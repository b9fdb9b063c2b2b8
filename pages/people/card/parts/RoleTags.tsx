import { useOpenCommunityId } from '#communities/frame/useOpenCommunityId.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { listRoleActions } from '#communities/menus/memberMenu.ts';
import { RoleTag } from '#communities/roles/RoleTag.tsx';
import { getMemberRoles } from '#communities/rules/memberRoles.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';

/** What somebody is in the community on screen, and the way to change it. What everybody is goes without saying. */
export function RoleTags({ member }: { member: WorkspaceMember }) {
  const shell = useShell();
  const openId = useOpenCommunityId();
  const roles = useShellValue(
    shell => shell.use(communityStore),
    communities => {
      const community = communities.find(({ id }) => id === openId);
      const listed = community?.members.find(one => one.userId === member.userId);
      return listed && community ? getMemberRoles(listed, community).filter(role => !role.isDefault) : [];
    },
  );
  return (
    <>
      {roles.map(role => (
        <RoleTag key={role.id} role={role} />
      ))}
      {openId !== undefined &&
        listRoleActions(shell, member).map(({ icon, label, onSelect }) => (
          <Button
            key={label}
            kind="quiet"
            size="s"
            icon={icon}
            onClick={() => {
              shell.overlays.closeProfile();
              onSelect();
            }}
          >
            {label}
          </Button>
        ))}
    </>
  );
}
