import { memo, useMemo } from 'react';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { type FindChannelEmoji, readChannelEmojiToken } from './channelEmojis.ts';
import { EmojiGlyph } from './EmojiGlyph.tsx';
import { ExpressionGlyph } from './ExpressionGlyph.tsx';
import { matchEmojiSegments } from './emojiPictures.ts';

interface EmojiTextProps {
  text: string;
  /** The community whose own emojis may stand in the text. */
  communityId?: string | undefined;
  /** Where people write with emojis of paid channels. Pass the same function until it finds others. */
  findChannelEmoji?: FindChannelEmoji;
}

/** A text with its emojis as pictures. */
export const EmojiText = memo(function EmojiText({ text, communityId, findChannelEmoji }: EmojiTextProps) {
  const segments = useMemo(() => matchEmojiSegments(text, { names: communityId !== undefined }), [text, communityId]);
  return segments.map(({ text, start, isEmoji }) => {
    if (!isEmoji) return text;
    const ofChannel = readChannelEmojiToken(text);
    if (ofChannel) return <ChannelEmojiGlyph key={start} emoji={findChannelEmoji?.(ofChannel)} />;
    if (communityId) return <ExpressionGlyph key={start} communityId={communityId} text={text} />;
    return <EmojiGlyph key={start} emoji={text} />;
  });
});

/** Whoever may not see the picture reads its name, and never the id that stands in the text. */
function ChannelEmojiGlyph({ emoji }: { emoji: ReturnType<FindChannelEmoji> }) {
  const name = emoji ? `:${emoji.name}:` : '◌';
  if (!emoji?.imageUrl) return name;
  return <PageImage className="chat-emoji" src={emoji.imageUrl} alt={name} title={name} draggable={false} />;
}
