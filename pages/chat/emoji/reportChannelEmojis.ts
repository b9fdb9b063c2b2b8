import { localizationService } from '#i18n/languages/localizationService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { channelEmojiPictures } from './channelEmojiPictures.ts';
import { channelEmojis, readChannelEmojiToken } from './channelEmojis.ts';
import { matchEmojiSegments } from './emojiPictures.ts';

/** One line for each emoji of a paid channel that stands in a text, to report the picture and not its reader's words. */
export function reportChannelEmojis({ use }: Pick<Shell, 'use'>, text: string): MenuItem[] {
  const known = use(channelEmojiPictures).getSnapshot();
  const { report, reportVerb } = use(channelEmojis);
  const ids = new Set(matchEmojiSegments(text).flatMap(segment => readChannelEmojiToken(segment.text) ?? []));
  return [...ids].flatMap(id => {
    const emoji = known.get(id);
    if (!emoji) return [];
    const label = reportVerb(localizationService.getLanguage());
    return [{ icon: 'flag' as const, label, detail: `:${emoji.name}:`, onSelect: () => report(id) }];
  });
}
