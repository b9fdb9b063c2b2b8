import {
  type ChannelSubscriptionTexts,
  channelSubscriptionResources,
} from '#i18n/locales/channelSubscriptionResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

/** What is said of paid channels: `const { t } = channelSubscriptionText.useTexts()`. */
export const channelSubscriptionText = await loadLateTexts<ChannelSubscriptionTexts>(
  'channelSubscriptions',
  channelSubscriptionResources,
);
