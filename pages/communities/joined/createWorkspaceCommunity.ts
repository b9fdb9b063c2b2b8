import type { CommunityRecord } from '../records/communityRecord.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { communityIconText } from '../rules/communityMark.ts';
import { getCommunityTemplate } from '../rules/communityTemplates.ts';
import { createFirstRoles } from '../rules/firstRoles.ts';

/** A community as its record alone gives it. Channels, members and roles are loaded separately. */
export function createWorkspaceCommunity(record: CommunityRecord): WorkspaceCommunity {
  const template = getCommunityTemplate(record.templateId);
  return {
    ...describeCommunity(record),
    currentUserMembershipUserId: record.currentUserMembershipUserId,
    accentColor: record.accentColor || template.accentColor,
    roles: createFirstRoles(record.id, record.kind),
    members: [],
    categories: [],
    memberRosterCoverage: 'partial',
  };
}

/** What a community's record says of it, for one that is known already. */
export const describeCommunity = (record: CommunityRecord) =>
  ({
    id: record.id,
    kind: record.kind,
    ownerId: record.ownerId ?? undefined,
    name: record.name,
    icon: record.iconUrl ?? communityIconText(record.name),
    bannerUrl: record.bannerUrl ?? undefined,
    accentColor: record.accentColor,
    description: record.description,
    visibility: record.visibility,
    publicReadEnabled: record.publicReadEnabled,
    defaultNotificationLevel: record.defaultNotificationLevel,
    typeSettings: record.typeSettings,
    rulesEnabled: record.rulesEnabled,
    rulesVersion: record.rulesVersion,
    discoveryListed: record.discoveryListed,
    discoveryCategory: record.discoveryCategory ?? undefined,
    discoveryJoinPolicy: record.discoveryJoinPolicy,
    publicSlug: record.publicSlug,
    updatedAt: record.updatedAt,
  }) satisfies Partial<WorkspaceCommunity>;
