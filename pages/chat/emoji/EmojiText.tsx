import { memo, useMemo } from 'react';
import { EmojiGlyph } from './EmojiGlyph.tsx';
import { ExpressionGlyph } from './ExpressionGlyph.tsx';
import { matchEmojiSegments } from './emojiPictures.ts';

interface EmojiTextProps {
  text: string;
  /** The community whose own emojis may stand in the text. */
  communityId?: string | undefined;
}

/** A text with its emojis as pictures. */
export const EmojiText = memo(function EmojiText({ text, communityId }: EmojiTextProps) {
  const segments = useMemo(() => matchEmojiSegments(text, { names: communityId !== undefined }), [text, communityId]);
  return segments.map(({ text, start, isEmoji }) => {
    if (!isEmoji) return text;
    if (communityId) return <ExpressionGlyph key={start} communityId={communityId} text={text} />;
    return <EmojiGlyph key={start} emoji={text} />;
  });
});
