import { liveShares } from '#feed/liveNow/liveShares.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { liveShareCount } from '#shell/navigation/badgeFacts.ts';
import { directoryCount } from './directoryCount.ts';
import { homeShares } from './homeShares.ts';

export const feature: Feature = {
  name: 'liveShares',
  provides: [provide(liveShares, homeShares), provide(liveShareCount, directoryCount)],
};
