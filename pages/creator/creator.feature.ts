import { channelEmojis } from '#chat/emoji/channelEmojis.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { profileSections } from '#people/profile/profilePlaces.ts';
import { settingsPages } from '#settings/dialog/settingsPages.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { emojiAddresses } from './subscriptions/emojiAddresses.ts';
import { reportEmoji } from './subscriptions/reportEmoji.ts';

const loadEmojis = async () => (await import('./subscriptions/channelEmojiService.ts')).channelEmojiService;

export const feature: Feature = {
  name: 'creator',
  provides: [
    provide(
      channelEmojis,
      kept('paidChannelEmojis', ({ use }) => ({
        list: async () => (await loadEmojis()).list(use(emojiAddresses)),
        find: async ids => (await loadEmojis()).assets(ids),
        title: locale => createTranslator('monetization', locale)('channelEmojis.title'),
        report: reportEmoji,
        reportVerb: locale => createTranslator('monetization', locale)('channelEmojis.report'),
      })),
    ),
  ],
  adds: [
    add(profileSections, 15, {
      name: 'channelSubscriptions',
      load: async () => (await import('./subscriptions/ChannelSubscribePanel.tsx')).ChannelSubscribePanel,
    }),
    add(settingsPages, 28, {
      section: 'Subscriptions & Kivo',
      icon: 'wallet',
      description: 'subscriptions.description',
      load: async () => (await import('./wallet/KivoWalletPage.tsx')).KivoWalletPage,
    }),
    add(settingsPages, 32, {
      section: 'Applications',
      icon: 'stack',
      description: 'applications.description',
      load: async () => (await import('./applications/ApplicationsPage.tsx')).ApplicationsPage,
    }),
  ],
};
