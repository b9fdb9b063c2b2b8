import { communityRoster, liveChannelMessages } from '../communities/communityServices.ts';
import type { Feature } from '../kernel/feature.ts';
import { provide } from '../kernel/service.ts';
import { communityMembersService } from '../people/communityMembersService.ts';
import { channelUnreadService } from './channelUnreadService.ts';
import { communityMessageNews } from './communityMessageNews.ts';

export const feature: Feature = {
  name: 'live',
  provides: [
    provide(communityRoster, { ...communityMembersService, ...channelUnreadService }),
    provide(liveChannelMessages, communityMessageNews),
  ],
};
