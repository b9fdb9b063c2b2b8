import { memo, useState } from 'react';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { emojiAsset } from './emojiPictures.ts';
import './EmojiGlyph.css';

/** One emoji as a picture. The character stays below it until the picture has loaded, and for whoever copies the text. */
export const EmojiGlyph = memo(function EmojiGlyph({ emoji }: { emoji: string }) {
  const asset = emojiAsset(emoji);
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
  if (!asset || state === 'failed') return emoji;
  return (
    <span className="chat-emoji" data-loaded={state === 'loaded'}>
      {emoji}
      <PageImage
        src={asset}
        alt=""
        aria-hidden="true"
        loading="lazy"
        draggable={false}
        onLoad={() => setState('loaded')}
        onError={() => setState('failed')}
      />
    </span>
  );
});
