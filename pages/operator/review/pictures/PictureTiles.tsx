import { useRef } from 'react';
import { productText } from '#business/products/productText.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { useNearView } from '#ui/lists/useNearView.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { type LoadPicture, useReviewedPicture } from '../reviewedPictures.ts';
import type { ReviewContext, ReviewedPicture } from '../reviewRecords.ts';
import './PictureTiles.css';

interface PictureTilesProps {
  context: ReviewContext;
  pictures: readonly ReviewedPicture[];
  isSeen: (picture: ReviewedPicture) => boolean;
  /** Everybody sees the product already, but not this. */
  isNew: (picture: ReviewedPicture) => boolean;
  load: LoadPicture;
  onOpen: (picture: ReviewedPicture) => void;
}

/** The pictures of a product, and which of them the operator has looked at. */
export function PictureTiles({ context, pictures, isSeen, isNew, load, onOpen }: PictureTilesProps) {
  const { t } = useTranslation('productReview');
  const count = pictures.length;
  const isDecided = context.revisionState !== 'submitted';
  return (
    <section>
      <GroupHeading count={isDecided ? count : `${pictures.filter(isSeen).length} / ${count}`}>
        {t('pictures.title')}
      </GroupHeading>
      {context.allowedDecisions.includes('approved') && !pictures.every(isSeen) && (
        <p className="operator-review-pictures-hint">{t('productReviewRefusal.MEDIA_REVIEW_CONTEXT_REQUIRED')}</p>
      )}
      <ul className="operator-review-pictures">
        {pictures.map((picture, at) => (
          <li key={picture.mediaId}>
            <Tile
              context={context}
              picture={picture}
              number={at + 1}
              isSeen={isSeen(picture)}
              isNew={isNew(picture)}
              load={load}
              onOpen={() => onOpen(picture)}
            />
          </li>
        ))}
      </ul>
    </section>
  );
}

interface TileProps extends Pick<PictureTilesProps, 'context' | 'load'> {
  picture: ReviewedPicture;
  number: number;
  isSeen: boolean;
  isNew: boolean;
  onOpen: () => void;
}

function Tile({ context, picture: { mediaId, eligible }, number, isSeen, isNew, load, onOpen }: TileProps) {
  const { t } = useTranslation('productReview');
  const { t: tProduct } = productText.useTexts();
  const button = useRef<HTMLButtonElement>(null);
  const isNear = useNearView(button, { margin: 200, once: true, disabled: !eligible });
  const { address } = useReviewedPicture(context, isNear ? mediaId : undefined, load);
  const state = t(isSeen ? 'pictures.seen' : eligible ? 'pictures.open' : 'pictures.unready');
  return (
    <button
      ref={button}
      type="button"
      disabled={!eligible}
      aria-label={[tProduct('picture.numbered', { number }), isNew && t('change.new'), state]
        .filter(Boolean)
        .join(', ')}
      title={state}
      onClick={onOpen}
    >
      {address ? <PageImage src={address} alt="" /> : <Icon name={eligible ? 'image' : 'clock'} />}
      {isNew && <Tag tone="success">{t('change.new')}</Tag>}
      {isSeen && <Icon name="checkCircle" size="sm" filled />}
    </button>
  );
}
