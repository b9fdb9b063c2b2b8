import { useEffect, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { EmojiGlyph } from '../emoji/EmojiGlyph.tsx';
import type { StickerRecord } from './stickerPack.ts';
import { stickerPackService } from './stickerPackService.ts';
import './Sticker.css';

/** The stickers that everybody has: each a picture with its words. */
const builtIn = {
  celebrate: '🎉',
  focus: '🎯',
  'ship-it': '🚀',
  'great-work': '🏆',
  hello: '👋',
  'break-time': '☕',
} as const;

const isBuiltIn = (id: string): id is keyof typeof builtIn => Object.hasOwn(builtIn, id);

/** The sticker that a message consists of, if it does. */
export const readStickerId = (body: string): string | undefined => /^\[sticker:([a-z\d-]+)\]$/.exec(body)?.[1];

export function Sticker({ stickerId }: { stickerId: string }) {
  const { t } = useTranslation('messaging');
  if (!isBuiltIn(stickerId)) return <CommunitySticker key={stickerId} stickerId={stickerId} />;
  return (
    <figure className="chat-sticker" data-sticker={stickerId}>
      <EmojiGlyph emoji={builtIn[stickerId]} />
      <figcaption>{t(`stickerPicker.${stickerId}`)}</figcaption>
    </figure>
  );
}

function CommunitySticker({ stickerId }: { stickerId: string }) {
  const { t } = useTranslation('messaging');
  const [sticker, setSticker] = useState<StickerRecord>();
  useEffect(() => {
    let isShown = true;
    void stickerPackService.findSticker(stickerId).then(found => isShown && setSticker(found));
    return () => {
      isShown = false;
    };
  }, [stickerId]);
  if (!sticker) return <p className="chat-sticker">{t('stickerPicker.message')}</p>;
  return <PageImage className="chat-sticker" src={sticker.imageUrl} alt={sticker.title} />;
}
