import {
  type ChannelSubscriptionTexts,
  channelSubscriptionResources,
} from '#i18n/locales/channelSubscriptionResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

/** What is said of paid channels: `const { t } = channelSubscriptionText.useTexts()`. */
export const channelSubscriptionText = createLateTexts<ChannelSubscriptionTexts>(
  'channelSubscriptions',
  channelSubscriptionResources,
);
