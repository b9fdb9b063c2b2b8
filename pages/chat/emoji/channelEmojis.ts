import type { UiLanguageCode } from '#contract/languages.ts';
import { service } from '#shell/kernel/service.ts';

/** A picture that a creator gives to those who pay for their channel. */
export interface ChannelEmoji {
  readonly id: string;
  readonly name: string;
  /** It works for two minutes. Whoever may not see the picture gets none. */
  readonly imageUrl?: string | undefined;
}

interface ChannelEmojis {
  /** Those that the person may write now; none when that can't be said. */
  list(): Promise<readonly ChannelEmoji[]>;
  /** Those that stand in texts. */
  find(ids: readonly string[]): Promise<readonly ChannelEmoji[]>;
  title(locale: UiLanguageCode): string;
  /** Tells those who look after all of them, and the person that it has arrived. */
  report(id: string): Promise<void>;
  reportVerb(locale: UiLanguageCode): string;
}

/** What chats ask of whoever looks after paid channels. */
export const channelEmojis = service<ChannelEmojis>('channelEmojis', {
  list: async () => [],
  find: async () => [],
  title: () => '',
  report: async () => {},
  reportVerb: () => '',
});

/** How a channel's emoji stands in a text. */
export const channelEmojiToken = (id: string): string => `:zvemoji_${id}:`;

/** The id in such a token. */
export const readChannelEmojiToken = (text: string): string | undefined => /^:zvemoji_([\da-f-]{36}):$/.exec(text)?.[1];
