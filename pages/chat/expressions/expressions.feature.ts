import { managementSections } from '#communities/management/managementSection.ts';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { asManagementSection } from './asManagementSection.tsx';

const emojis = add(managementSections, 10, {
  id: 'emojis',
  group: 'integrations',
  icon: 'smile',
  flag: 'enableCustomEmoji',
  title: locale => createTranslator('community', locale)('emoji.title'),
  description: locale => createTranslator('community', locale)('emoji.format'),
  load: async () => asManagementSection((await import('../emoji/CustomEmojiAdminPanel.tsx')).CustomEmojiAdminPanel),
});

const stickers = add(managementSections, 20, {
  id: 'stickers',
  group: 'integrations',
  icon: 'image',
  flag: 'enableStickers',
  title: locale => createTranslator('community', locale)('stickers.title'),
  description: locale => createTranslator('community', locale)('stickers.scope'),
  load: async () => asManagementSection((await import('../stickers/StickerPackAdminPanel.tsx')).StickerPackAdminPanel),
});

export const feature: Feature = {
  name: 'expressions',
  adds: [
    ...(isReleaseFeatureEnabled('customCommunityEmoji') ? [emojis] : []),
    ...(isReleaseFeatureEnabled('customCommunityStickers') ? [stickers] : []),
  ],
};
