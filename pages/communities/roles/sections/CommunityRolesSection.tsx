/*
 * Connects the role editor to the management panel: changed roles replace those of this community
 * in the store, and word of unsaved work goes up to the panel through setUnsaved.
 */
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { communityStore } from '../../joined/communityStore.ts';
import type { ManagementSectionProps } from '../../management/managementSection.ts';
import { CommunityRoleManagement } from '../CommunityRoleManagement.tsx';

export function CommunityRolesSection({ community, access, setUnsaved }: ManagementSectionProps) {
  const communities = useShell().use(communityStore);
  return (
    <CommunityRoleManagement
      community={community}
      access={access}
      onRolesChanged={roles => communities.replaceCommunityRoles(community.id, roles)}
      onUnsaved={setUnsaved}
    />
  );
}
