import type { WorkspaceCategory } from '../../records/workspaceCommunity.ts';
import { isStoredCategory } from '../../rules/channelCategories.ts';
import { type CommunityAccess, canManageCommunityChannels } from '../../rules/communityPermissions.ts';
import { findChannels } from '../../rules/findChannels.ts';

interface Filter {
  access: CommunityAccess;
  search: string;
}

/** What a person finds in the list. An empty category is there only for those who can fill it. */
export function filterCategories(
  categories: readonly WorkspaceCategory[],
  { access, search }: Filter,
): readonly WorkspaceCategory[] {
  const showsEmpty = !search.trim() && canManageCommunityChannels(access);
  return findChannels(categories, access, search, ({ name }) => name).filter(
    category => category.channels.length > 0 || (showsEmpty && isStoredCategory(category)),
  );
}

/** Until the person decides: open, unless the category asks to be closed and isn't the one they are in. */
export const isClosedAtFirst = (category: WorkspaceCategory, activeChannelId: string): boolean =>
  category.collapsedByDefault === true && !category.channels.some(channel => channel.id === activeChannelId);
