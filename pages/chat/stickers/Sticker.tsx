import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { failure } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { EmojiGlyph } from '../emoji/EmojiGlyph.tsx';
import { builtInStickers, isBuiltIn } from './builtInStickers.ts';
import { stickerPackService } from './stickerPackService.ts';
import './Sticker.css';

export function Sticker({ stickerId }: { stickerId: string }) {
  const { t } = useTranslation('messaging');
  if (!isBuiltIn(stickerId)) return <CommunitySticker key={stickerId} stickerId={stickerId} />;
  return (
    <figure className="chat-sticker" data-sticker={stickerId}>
      <EmojiGlyph emoji={builtInStickers[stickerId]} />
      <figcaption>{t(`stickerPicker.${stickerId}`)}</figcaption>
    </figure>
  );
}

const unknown = failure('NOT_FOUND', 'This sticker is gone, or could not be loaded.');

function CommunitySticker({ stickerId }: { stickerId: string }) {
  const { t } = useTranslation('messaging');
  const sticker = useLoaded(stickerId, async () => {
    const data = await stickerPackService.findSticker(stickerId);
    return data ? { ok: true, data } : unknown;
  });
  useFailure(sticker);
  if (sticker.state !== 'there') return <p className="chat-sticker">{t('stickerPicker.message')}</p>;
  return <PageImage className="chat-sticker" src={sticker.data.imageUrl} alt={sticker.data.title} />;
}
