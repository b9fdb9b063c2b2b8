import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import type { CountLinkedItems } from '#communities/structure/linkedItems.ts';
import { mayHost } from './parts/station.ts';
import { radioCommunityService } from './radioCommunityService.ts';

export const countLinkedItems: CountLinkedItems = async community => {
  const station = await radioCommunityService.getShellSnapshot(community.id);
  if (!station.ok) return new Map();
  const { programs, chatChannelId } = station.data;
  const hosts = community.members.filter(({ userId }) => mayHost(getCommunityAccess(userId, community)));
  return new Map([
    ['radio_programs', programs.length],
    ['radio_schedule', programs.flatMap(({ slots }) => slots).length],
    ['radio_hosts', hosts.length],
    ['radio_listener_chat', Number(chatChannelId !== null)],
  ]);
};
