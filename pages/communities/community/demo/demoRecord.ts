import type { DemoCommunity } from '#core/demo/mockCommunities.ts';
import type { CommunityRecord } from '../../records/communityRecord.ts';
import { defaultCommunityTypeSettings } from '../../records/communityTypeSettings.ts';

/** A community of the demo data as the backend would tell of it. */
export const toDemoRecord = (community: DemoCommunity): CommunityRecord => ({
  id: community.id,
  kind: community.kind,
  ownerId: community.ownerId,
  name: community.name,
  description: community.description,
  iconUrl: null,
  bannerUrl: null,
  accentColor: community.accentColor,
  visibility: community.visibility,
  publicReadEnabled: community.publicReadEnabled,
  defaultNotificationLevel: community.defaultNotificationLevel,
  typeSettings: defaultCommunityTypeSettings(community.kind),
  rulesEnabled: community.rulesEnabled,
  rulesVersion: community.rulesVersion,
  discoveryListed: community.discoveryListed,
  discoveryCategory: null,
  discoveryJoinPolicy: community.discoveryJoinPolicy,
  publicSlug: community.publicSlug,
  createdAt: '',
  updatedAt: '',
  currentUserMembershipUserId: community.currentUserMembershipUserId,
});
