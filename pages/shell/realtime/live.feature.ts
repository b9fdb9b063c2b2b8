import { communityMessageNews } from '#chat/live/communityMessageNews.ts';
import { channelUnreadService } from '#communities/joined/channelUnreadService.ts';
import { communityRoster, liveChannelMessages, liveMembers } from '#communities/joined/communityServices.ts';
import { memberNews } from '#people/presence/memberNews.ts';
import type { Feature } from '../kernel/feature.ts';
import { provide } from '../kernel/service.ts';

export const feature: Feature = {
  name: 'live',
  provides: [
    provide(communityRoster, { listMembers: memberNews.listMembers, ...channelUnreadService }),
    provide(liveChannelMessages, communityMessageNews),
    provide(liveMembers, memberNews),
  ],
};
