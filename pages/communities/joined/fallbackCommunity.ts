import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { defaultAccentColor } from '../rules/defaultAccentColor.ts';

/** The ids are known to the backend's client: it refuses to send them. */
export const fallbackChannel: WorkspaceChannel = {
  id: 'fallback-channel',
  categoryId: 'fallback-category',
  name: 'no-channel',
  type: 'text',
  topic: 'Community data is unavailable.',
  isPrivate: false,
  publicReadEnabled: true,
  position: 0,
};

/** Stands in as long as there is no community to show. */
export const fallbackWorkspaceCommunity: WorkspaceCommunity = {
  id: 'fallback-community',
  kind: 'text',
  name: 'No communities',
  icon: 'C',
  accentColor: defaultAccentColor,
  description: null,
  visibility: 'private',
  publicReadEnabled: false,
  defaultNotificationLevel: 'mentions',
  rulesEnabled: false,
  rulesVersion: '1',
  discoveryListed: false,
  discoveryJoinPolicy: 'open',
  publicSlug: null,
  roles: [
    {
      id: 'fallback-role',
      name: 'Member',
      color: 'var(--accent)',
      level: 0,
      capabilities: [],
      permissionValues: {},
      systemKey: 'member',
      isDefault: true,
      permissionsVersion: 2,
      displayOrder: 0,
    },
  ],
  members: [
    {
      id: 'fallback-member',
      userId: 'fallback-user',
      displayName: 'Corvela User',
      username: 'zuvan.user',
      avatarSeed: 'zuvan-user',
      status: 'offline',
      statusText: 'Waiting for community data',
      roleId: 'fallback-role',
      bio: 'Fallback desktop profile used while community data is unavailable.',
    },
  ],
  categories: [{ id: 'fallback-category', name: 'Desktop', position: 0, channels: [fallbackChannel] }],
};
