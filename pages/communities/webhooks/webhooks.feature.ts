import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementSections } from '../management/managementSection.ts';

const webhooks = add(managementSections, 30, {
  id: 'webhooks',
  group: 'integrations',
  icon: 'link',
  flag: 'enableWebhooks',
  title: locale => createTranslator('community', locale)('webhook.title'),
  description: locale => createTranslator('community', locale)('webhook.delivery'),
  permission: 'manageChannels',
  load: async () => (await import('./ChannelWebhooksPanel.tsx')).ChannelWebhooksPanel,
});

export const feature: Feature = {
  name: 'webhooks',
  adds: isReleaseFeatureEnabled('webhooks') ? [webhooks] : [],
};
