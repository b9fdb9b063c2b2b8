import { channelUnreadService } from '#communities/joined/channelUnreadService.ts';
import { communityRoster, liveMembers } from '#communities/joined/communityServices.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { memberNews } from './memberNews.ts';

const roster = kept('communityRoster', ({ use }) => ({
  listMembers: use(memberNews).listMembers,
  ...channelUnreadService,
}));

export const feature: Feature = {
  name: 'memberNews',
  provides: [provide(communityRoster, roster), provide(liveMembers, memberNews)],
};
