import { useLayoutEffect, useRef, useState } from 'react';
import { productText } from '#business/products/productText.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { WhenAdmitted } from '../../center/WhenAdmitted.tsx';
import { type LoadPicture, useReviewedPicture } from '../reviewedPictures.ts';
import type { ReviewContext, ReviewedPicture, SubmittedContent } from '../reviewRecords.ts';
import './PictureDialog.css';

interface PictureDialogProps {
  context: ReviewContext;
  pictures: readonly ReviewedPicture[];
  /** What the business says of them. */
  words: SubmittedContent['media'];
  variants: SubmittedContent['variants'];
  shown: ReviewedPicture;
  isSeen: boolean;
  load: LoadPicture;
  onShow: (picture: ReviewedPicture) => void;
  onSeen: () => void;
  onClose: () => void;
}

const least = 1;
const most = 3;
const step = 0.25;

/** A picture in full. The operator says that they have looked at it, and goes on to the next. */
export function PictureDialog(props: PictureDialogProps) {
  const { context, pictures, words, variants, shown, isSeen, load, onShow, onSeen, onClose } = props;
  const { t, locale } = useTranslation('productReview');
  const { t: tGallery } = useTranslation('products');
  const { t: tProduct } = productText.useTexts();
  const [zoom, setZoom] = useState(least);
  const stage = useRef<HTMLElement>(null);
  /** What lies in the middle, as parts of the whole picture: it stays there when that gets larger. */
  const middle = useRef<readonly [across: number, down: number]>([0.5, 0.5]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each size is scrolled to anew
  useLayoutEffect(() => {
    const { current: seen } = stage;
    if (!seen) return;
    const [across, down] = middle.current;
    seen.scrollTo(across * seen.scrollWidth - seen.clientWidth / 2, down * seen.scrollHeight - seen.clientHeight / 2);
  }, [zoom]);
  /** The picture that can be seen now, or can't although it has arrived. */
  const [drawn, setDrawn] = useState<{ address: string; isBroken: boolean }>();
  const { loaded, address } = useReviewedPicture(context, shown.mediaId, load);
  const at = pictures.indexOf(shown);
  const { altText, caption, variantIds = [] } = words.find(({ id }) => id === shown.mediaId) ?? {};
  const belongsTo = variants.filter(({ id }) => variantIds.includes(id)).map(({ title }) => title);
  const isDrawn = drawn !== undefined && drawn.address === address;
  const name = tProduct('picture.numbered', { number: at + 1 });

  function show(next: ReviewedPicture | undefined) {
    if (!next) return;
    setZoom(least);
    onShow(next);
  }
  return (
    <Dialog
      open
      size="l"
      className="operator-review-picture"
      kicker={`${at + 1} / ${pictures.length}`}
      title={altText || name}
      description={[caption, ...belongsTo].filter(Boolean).join(' · ')}
      onClose={onClose}
      actions={
        <>
          <fieldset aria-label={t('zoom.group')}>
            <IconButton
              icon="minus"
              label={t('zoom.out')}
              disabled={zoom <= least}
              onClick={() => setZoom(zoom - step)}
            />
            <Button kind="quiet" aria-label={t('zoom.fit')} title={t('zoom.fit')} onClick={() => setZoom(least)}>
              {writePercent(zoom, locale)}
            </Button>
            <IconButton icon="plus" label={t('zoom.in')} disabled={zoom >= most} onClick={() => setZoom(zoom + step)} />
          </fieldset>
          <i />
          <IconButton
            icon="chevronLeft"
            label={tGallery('gallery.previous')}
            disabled={at === 0}
            onClick={() => show(pictures[at - 1])}
          />
          <IconButton
            icon="chevronRight"
            label={tGallery('gallery.next')}
            disabled={at === pictures.length - 1}
            onClick={() => show(pictures[at + 1])}
          />
          <Button
            kind="primary"
            icon="check"
            disabled={isSeen || !isDrawn || drawn.isBroken}
            onClick={() => {
              setZoom(least);
              onSeen();
            }}
          >
            {t(isSeen ? 'pictures.seen' : 'pictures.see')}
          </Button>
        </>
      }
    >
      <section
        ref={stage}
        className="operator-review-stage"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: whoever uses the keyboard scrolls a large picture too
        tabIndex={0}
        aria-label={t('pictures.original')}
        aria-description={t('pictures.scroll')}
        onScroll={({ currentTarget: seen }) => {
          middle.current = [
            (seen.scrollLeft + seen.clientWidth / 2) / seen.scrollWidth,
            (seen.scrollTop + seen.clientHeight / 2) / seen.scrollHeight,
          ];
        }}
      >
        <WhenAdmitted
          loaded={loaded}
          skeleton={
            <>
              <p role="status">{t('pictures.verifying')}</p>
              <Skeleton shape="card" rows={1} />
            </>
          }
          topic="productReviewRefusal"
        >
          {() =>
            address &&
            (isDrawn && drawn.isBroken ? (
              <Notice tone="danger" icon="warning">
                {tGallery('gallery.failed')}
              </Notice>
            ) : (
              <>
                {!isDrawn && <p role="status">{t('pictures.opening')}</p>}
                <PageImage
                  src={address}
                  alt={altText || t('pictures.alt')}
                  style={{ width: `${zoom * 100}%`, height: `${zoom * 100}%` }}
                  onLoad={() => setDrawn({ address, isBroken: false })}
                  onError={() => setDrawn({ address, isBroken: true })}
                />
              </>
            ))
          }
        </WhenAdmitted>
      </section>
    </Dialog>
  );
}
