import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { WorkspaceCategory, WorkspaceChannel } from '../records/workspaceCommunity.ts';
import { canViewChannel } from './channelAccess.ts';
import { isSidebarChannelType } from './channelCategories.ts';
import type { CommunityAccess } from './communityPermissions.ts';

/** All categories, each with what a person finds there of the channels that they may see. Without a search that is all. */
export function findChannels(
  categories: readonly WorkspaceCategory[],
  access: CommunityAccess,
  search: string,
  wordsOf: (channel: WorkspaceChannel, category: WorkspaceCategory) => string,
): readonly WorkspaceCategory[] {
  const query = toPlainLetters(search.trim());
  return categories.map(category => ({
    ...category,
    channels: category.channels.filter(
      channel =>
        isSidebarChannelType(channel.type) &&
        canViewChannel(access, channel) &&
        toPlainLetters(wordsOf(channel, category)).includes(query),
    ),
  }));
}
