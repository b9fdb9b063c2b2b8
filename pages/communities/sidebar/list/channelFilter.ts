import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import type { WorkspaceCategory } from '../../records/workspaceCommunity.ts';
import { canViewChannel } from '../../rules/channelAccess.ts';
import { isSidebarChannelType, isStoredCategory } from '../../rules/channelCategories.ts';
import { type CommunityAccess, canManageCommunityChannels } from '../../rules/communityAccess.ts';

interface Filter {
  access: CommunityAccess;
  search: string;
}

/** What a person finds in the list. An empty category is there only for those who can fill it. */
export function filterCategories(
  categories: readonly WorkspaceCategory[],
  { access, search }: Filter,
): readonly WorkspaceCategory[] {
  const query = toPlainLetters(search.trim());
  const showsEmpty = !query && canManageCommunityChannels(access);
  return categories
    .map(category => ({
      ...category,
      channels: category.channels.filter(
        channel =>
          isSidebarChannelType(channel.type) &&
          canViewChannel(access, channel) &&
          toPlainLetters(channel.name).includes(query),
      ),
    }))
    .filter(category => category.channels.length > 0 || (showsEmpty && isStoredCategory(category)));
}

/** Until the person decides: open, unless the category asks to be closed and isn't the one they are in. */
export const isClosedAtFirst = (category: WorkspaceCategory, activeChannelId: string): boolean =>
  category.collapsedByDefault === true && !category.channels.some(channel => channel.id === activeChannelId);
