import type { CommunityRecord } from '../records/communityRecord.ts';
import type { WorkspaceCategory, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { communityIconText } from '../rules/communityMark.ts';
import { type CommunityTemplate, getCommunityTemplate } from '../rules/communityTemplates.ts';
import { createFirstRoles } from '../rules/firstRoles.ts';

/**
 * A community as its record alone gives it. Channels, members and roles of the backend are loaded separately; the demo
 * data has nobody to ask, so there the template's channels are the community's.
 */
export function createWorkspaceCommunity(
  record: CommunityRecord,
  { includeTemplateChannels = true }: { includeTemplateChannels?: boolean } = {},
): WorkspaceCommunity {
  const template = getCommunityTemplate(record.templateId);
  return {
    ...describeCommunity(record),
    currentUserMembershipUserId: record.currentUserMembershipUserId,
    accentColor: record.accentColor || template.accentColor,
    roles: createFirstRoles(record.id, record.kind),
    members: [],
    categories: includeTemplateChannels && record.kind === 'text' ? createTemplateCategories(record, template) : [],
    ...(!includeTemplateChannels && { memberRosterCoverage: 'partial' }),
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

const createTemplateCategories = (community: CommunityRecord, template: CommunityTemplate): WorkspaceCategory[] =>
  template.categories.map(({ name, channels }, position) => {
    const slug = name.toLowerCase().replace(/[^a-z0-9]+/g, '-');
    const id = `${community.id}-${slug || 'category'}`;
    return {
      id,
      name,
      position,
      channels: channels.map((channel, place) => ({
        id: `${community.id}-${channel.name}`,
        categoryId: id,
        name: channel.name,
        type: channel.type,
        topic: channel.topic ?? community.description ?? template.welcomeMessage,
        isPrivate: channel.isPrivate ?? false,
        publicReadEnabled: !channel.isPrivate,
        position: place,
      })),
    };
  });
