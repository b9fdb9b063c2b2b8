import type { ComponentType } from 'react';
import type { ManagementSectionProps } from '#communities/management/managementSection.ts';
import { hasCommunityPermission } from '#communities/rules/communityPermissions.ts';

interface AdminPanelProps {
  communityId: string;
  currentUserId: string;
  canManage: boolean;
}

/** Who may open the management sees what there is; changing it takes a permission of its own. */
export const asManagementSection =
  (Panel: ComponentType<AdminPanelProps>) =>
  ({ community, access }: Pick<ManagementSectionProps, 'community' | 'access'>) => (
    <Panel
      communityId={community.id}
      currentUserId={access.userId}
      canManage={hasCommunityPermission(access, 'manageCommunity')}
    />
  );
