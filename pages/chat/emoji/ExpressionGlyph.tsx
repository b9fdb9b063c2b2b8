import { useEffect, useSyncExternalStore } from 'react';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { customEmojiService } from './customEmojiService.ts';
import { EmojiGlyph } from './EmojiGlyph.tsx';
import { isEmojiName } from './emojiPictures.ts';

interface ExpressionGlyphProps {
  communityId: string | undefined;
  /** An emoji, or the name of one of the community's own between colons. */
  text: string;
}

/** What people react with in a community. */
export const ExpressionGlyph = ({ communityId, text }: ExpressionGlyphProps) =>
  communityId !== undefined && isEmojiName(text) ? (
    <NamedEmoji communityId={communityId} text={text} />
  ) : (
    <EmojiGlyph emoji={text} />
  );

function NamedEmoji({ communityId, text }: { communityId: string; text: string }) {
  const { keepCurrent, subscribe, resolve } = useShell().use(customEmojiService);
  useEffect(() => void keepCurrent(communityId, text), [keepCurrent, communityId, text]);
  const emoji = useSyncExternalStore(subscribe, () => resolve(communityId, text));
  useRetryWhenBack(() => !emoji && void keepCurrent(communityId, text));
  if (!emoji) return text;
  return <PageImage className="chat-emoji" src={emoji.imageUrl} alt={text} title={text} draggable={false} />;
}
