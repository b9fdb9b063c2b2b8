import { communityRoster } from '#communities/joined/communityServices.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { blockedUserIds } from '../relations/blockedUserIds.ts';
import { memberNews, ownBlocks } from './memberNews.ts';

export const feature: Feature = {
  name: 'memberNews',
  provides: [provide(communityRoster, memberNews), provide(ownBlocks, blockedUserIds)],
};
