import { communityRoster, liveChannelMessages, liveMembers } from '../communities/communityServices.ts';
import { feedNews } from '../feed/feedServices.ts';
import type { Feature } from '../kernel/feature.ts';
import { provide } from '../kernel/service.ts';
import { channelUnreadService } from './channelUnreadService.ts';
import { communityMessageNews } from './communityMessageNews.ts';
import { feedChanges } from './feedChanges.ts';
import { memberNews } from './memberNews.ts';

export const feature: Feature = {
  name: 'live',
  provides: [
    provide(communityRoster, { listMembers: memberNews.listMembers, ...channelUnreadService }),
    provide(liveChannelMessages, communityMessageNews),
    provide(liveMembers, memberNews),
    provide(feedNews, feedChanges),
  ],
};
