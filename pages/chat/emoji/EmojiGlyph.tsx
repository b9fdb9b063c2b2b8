import { memo, useState } from 'react';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { emojiAsset } from './emojiPictures.ts';
import './EmojiGlyph.css';

/** One emoji as a picture. The character lies unseen below it for whoever copies the text, and shows when there is none. */
export const EmojiGlyph = memo(function EmojiGlyph({ emoji }: { emoji: string }) {
  const asset = emojiAsset(emoji);
  const [hasFailed, setHasFailed] = useState(false);
  if (!asset || hasFailed) return emoji;
  return (
    <span className="chat-emoji">
      {emoji}
      <PageImage
        src={asset}
        alt=""
        aria-hidden="true"
        loading="lazy"
        draggable={false}
        onError={() => setHasFailed(true)}
      />
    </span>
  );
});
