import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';

const imageAddress = /^(https?:|blob:|data:image\/)/i;

/** The address of the community's icon when that is an image. */
export const communityIconImageUrl = ({ icon }: Pick<WorkspaceCommunity, 'icon'>): string | undefined =>
  imageAddress.test(icon) ? icon : undefined;

/** What stands for a community without an image: its short text, else the first letters of its first two words. */
export function communityIconText(name: string, icon = ''): string {
  if (icon && !imageAddress.test(icon)) return icon;
  const words = name.trim().split(/\s+/).slice(0, 2);
  return words
    .map(word => [...word][0] ?? '')
    .join('')
    .toLocaleUpperCase();
}

export const communityMark = (community: Pick<WorkspaceCommunity, 'name' | 'icon'>): string =>
  communityIconImageUrl(community) ?? communityIconText(community.name, community.icon);
