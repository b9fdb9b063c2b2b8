import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { CommunityRow } from '../records/communityRecord.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { defaultAccentColor } from './defaultAccentColor.ts';
import { createFirstRoles } from './firstRoles.ts';

/* A small community for tests: ada owns it, grace moderates, linus is a plain member. */

export const sampleChannel = (id: string, changes: Partial<WorkspaceChannel> = {}): WorkspaceChannel => ({
  id,
  categoryId: 'talk',
  name: id,
  type: 'text',
  isPrivate: false,
  publicReadEnabled: true,
  position: 0,
  ...changes,
});

export const sampleMember = (userId: string, role = 'member'): WorkspaceMember => ({
  id: `membership-of-${userId}`,
  userId,
  displayName: userId,
  username: userId,
  avatarSeed: userId,
  status: 'online',
  statusText: '',
  roleId: `sky-${role}-role`,
});

export const sampleCommunity = (changes: Partial<WorkspaceCommunity> = {}): WorkspaceCommunity => ({
  id: 'sky',
  kind: 'text',
  ownerId: 'ada',
  name: 'Dark Sky',
  icon: 'DS',
  accentColor: defaultAccentColor,
  description: null,
  visibility: 'public',
  publicReadEnabled: true,
  defaultNotificationLevel: 'mentions',
  rulesEnabled: false,
  rulesVersion: '1',
  discoveryListed: false,
  discoveryJoinPolicy: 'open',
  publicSlug: null,
  roles: createFirstRoles('sky', 'text'),
  members: [sampleMember('ada', 'owner'), sampleMember('grace', 'moderator'), sampleMember('linus')],
  categories: [{ id: 'talk', name: 'Talk', position: 0, channels: [sampleChannel('welcome'), sampleChannel('stars')] }],
  ...changes,
});

/** The same community as the backend stores it. */
export const sampleCommunityRow = (changes: Partial<CommunityRow> = {}): CommunityRow => ({
  id: 'sky',
  owner_id: 'ada',
  name: 'Dark Sky',
  description: null,
  icon_url: null,
  accent_color: defaultAccentColor,
  visibility: 'private',
  public_read_enabled: false,
  rules_enabled: false,
  rules_version: '1',
  created_at: '',
  updated_at: '',
  ...changes,
});
