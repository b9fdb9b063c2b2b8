import type { Load } from '#shell/kernel/feature.ts';
import type { IconName } from '#ui/icons/drawings.ts';

export interface StudioSection {
  readonly key: 'overview' | 'schedule' | 'gifts' | 'earnings' | 'subscriptions' | 'emojis' | 'dubbing' | 'rewards';
  readonly icon: IconName;
  readonly load: Load;
  /** Also for creators who may not go live any more: what they have earned stays theirs. */
  readonly staysOpen?: true;
}
export type StudioSectionKey = StudioSection['key'];

/** Going live and steering a stream stand among them, and are places of their own. */
const studioSections: readonly StudioSection[] = [
  { key: 'overview', icon: 'home', load: async () => (await import('./parts/Overview.tsx')).Overview },
  {
    key: 'schedule',
    icon: 'calendar',
    load: async () => (await import('./parts/OwnBroadcastSchedulePanel.tsx')).OwnBroadcastSchedulePanel,
  },
  {
    key: 'gifts',
    icon: 'gift',
    load: async () => (await import('../statement/CreatorEarningsStatement.tsx')).CreatorEarningsStatement,
    staysOpen: true,
  },
  {
    key: 'earnings',
    icon: 'trendUp',
    load: async () => (await import('../earnings/EarningsPage.tsx')).EarningsPage,
    staysOpen: true,
  },
  {
    key: 'subscriptions',
    icon: 'wallet',
    load: async () => (await import('../subscriptions/ChannelPricingCard.tsx')).ChannelPricingCard,
  },
  {
    key: 'emojis',
    icon: 'smile',
    load: async () => (await import('../subscriptions/ChannelEmojiManager.tsx')).ChannelEmojiManager,
  },
  {
    key: 'dubbing',
    icon: 'translate',
    load: async () => (await import('../dubbing/VoiceDubbingSetup.tsx')).VoiceDubbingSetup,
  },
  {
    key: 'rewards',
    icon: 'badge',
    load: async () => (await import('#people/rewards/RewardHistory.tsx')).RewardHistory,
    staysOpen: true,
  },
];

export const listStudioSections = (mayGoLive: boolean): readonly StudioSection[] =>
  mayGoLive ? studioSections : studioSections.filter(({ staysOpen }) => staysOpen);
