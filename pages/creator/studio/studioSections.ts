import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import type { Load } from '#shell/kernel/feature.ts';
import type { IconName } from '#ui/icons/drawings.ts';

export interface StudioSection {
  readonly key: 'overview' | 'schedule' | 'gifts' | 'earnings' | 'subscriptions';
  readonly icon: IconName;
  readonly load: Load;
}
export type StudioSectionKey = StudioSection['key'];

const subscriptions: StudioSection = {
  key: 'subscriptions',
  icon: 'wallet',
  load: async () => (await import('../subscriptions/OwnOffer.tsx')).OwnOffer,
};

/** Going live and steering a stream stand among them, and are places of their own. */
export const studioSections: readonly StudioSection[] = [
  { key: 'overview', icon: 'home', load: async () => (await import('./parts/Overview.tsx')).Overview },
  { key: 'schedule', icon: 'calendar', load: async () => (await import('./parts/OwnSchedule.tsx')).OwnSchedule },
  {
    key: 'gifts',
    icon: 'gift',
    load: async () => (await import('../statement/GiftStatementPage.tsx')).GiftStatementPage,
  },
  { key: 'earnings', icon: 'trendUp', load: async () => (await import('../earnings/EarningsPage.tsx')).EarningsPage },
  ...(isReleaseFeatureEnabled('billing') ? [subscriptions] : []),
];
