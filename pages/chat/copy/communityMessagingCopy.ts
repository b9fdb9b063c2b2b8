import { createCopyTable, formatCopy } from '#i18n/copy/copyTable.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { channelTexts } from './texts/channelTexts.ts';
import { composerTexts } from './texts/composerTexts.ts';
import { messageTexts } from './texts/messageTexts.ts';
import { threadTexts } from './texts/threadTexts.ts';

const texts = { ...channelTexts, ...messageTexts, ...composerTexts, ...threadTexts };
const copy = createCopyTable(texts);

export type CommunityMessagingKey = keyof typeof texts;

/** The texts of the channel chat that stand in no catalogue. Some take a `name`, a `title` or `commands`. */
export const communityMessagingCopy = (
  locale: UiLanguageCode,
  key: CommunityMessagingKey,
  values: Readonly<Record<string, string>> = {},
): string => formatCopy(copy(locale)[key], values);
