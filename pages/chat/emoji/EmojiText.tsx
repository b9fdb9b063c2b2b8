import { memo, useEffect, useMemo } from 'react';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { channelEmojiPictures } from './channelEmojiPictures.ts';
import { readChannelEmojiToken } from './channelEmojis.ts';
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
    const ofChannel = readChannelEmojiToken(text);
    if (ofChannel) return <ChannelEmojiGlyph key={start} id={ofChannel} />;
    if (communityId) return <ExpressionGlyph key={start} communityId={communityId} text={text} />;
    return <EmojiGlyph key={start} emoji={text} />;
  });
});

/** Whoever may not see the picture reads its name, and never the id that stands in the text. */
function ChannelEmojiGlyph({ id }: { id: string }) {
  const pictures = useShell().use(channelEmojiPictures);
  useEffect(() => pictures.look(id), [pictures, id]);
  const emoji = useStoreValue(pictures, known => known.get(id));
  useRetryWhenBack(() => !emoji?.imageUrl && pictures.look(id));
  const name = emoji ? `:${emoji.name}:` : '◌';
  if (!emoji?.imageUrl) return name;
  return <PageImage className="chat-emoji" src={emoji.imageUrl} alt={name} title={name} draggable={false} />;
}
