import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import { service } from '#shell/kernel/service.ts';

/** A picture that a creator gives to those who pay for their channel. */
export interface ChannelEmoji {
  readonly id: string;
  readonly name: string;
  /** It works for two minutes. */
  readonly imageUrl?: string | undefined;
}

interface ChannelEmojis {
  /** Those that the person may write now; none when that can't be said. */
  list(): Promise<readonly ChannelEmoji[]>;
  title(locale: UiLanguageCode): string;
}

/** What the emoji picker asks of whoever looks after paid channels. */
export const channelEmojis = service<ChannelEmojis>('channelEmojis', { list: async () => [], title: () => '' });

/** How a channel's emoji stands in a text. */
export const channelEmojiToken = (id: string): string => `:zvemoji_${id}:`;

/** The id in such a token. */
export const readChannelEmojiToken = (text: string): string | undefined => /^:zvemoji_([\da-f-]{36}):$/.exec(text)?.[1];

/** Finds the picture of a channel's emoji, for those who may see it. */
export type FindChannelEmoji = (id: string) => Pick<ChannelEmoji, 'name' | 'imageUrl'> | undefined;
