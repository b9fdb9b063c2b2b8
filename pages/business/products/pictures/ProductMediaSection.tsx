import { useEffect, useRef, useState } from 'react';
import type { ServiceError, ServiceResult } from '#core/values/serviceResult.ts';
import { writePlainNumber } from '#i18n/languages/writePlainNumber.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { pictureTypes } from '../pictureUpload.ts';
import { isReady, type ProductMediaUpload, type ProductPlace, productMediaService } from '../productMediaService.ts';
import type { ProductPictureFinds } from './useProductMediaInventory.ts';
import './ProductMediaSection.css';
import { explainUploadRefusal, productText } from '../productText.ts';

interface ProductPicturesProps extends ProductPictureFinds {
  place: ProductPlace;
  assigned: readonly string[];
  /** Undefined while pictures can't be added. */
  onAdd: ((mediaId: string) => void) | undefined;
  /** What has to be done first. */
  hint: string | undefined;
  /** Whether pictures are on their way: nobody should leave then. */
  onBusy(isBusy: boolean): void;
}

interface Bringing {
  readonly id: string;
  readonly name: string;
  readonly address: string;
  readonly bring: () => Promise<ServiceResult<ProductMediaUpload>>;
  readonly error?: ServiceError | undefined;
}

/** Pictures for a product: bringing them, and taking those into its draft that were found to be in order. */
export function ProductMediaSection({
  place,
  uploads,
  listed,
  addresses,
  assigned,
  onAdd,
  hint,
  onBrought,
  onMore,
  onBusy,
}: ProductPicturesProps) {
  const { t, locale } = productText.useTexts();
  const chooser = useRef<HTMLInputElement>(null);
  const [bringing, setBringing] = useState<readonly Bringing[]>([]);
  const isBusy = bringing.some(({ error }) => !error);
  useEffect(() => onBusy(isBusy), [isBusy, onBusy]);

  async function bring(one: Bringing) {
    setBringing(all => all.map(other => (other.id === one.id ? { ...one, error: undefined } : other)));
    const answer = await one.bring();
    if (answer.ok) {
      onBrought(answer.data.mediaId, one.address);
      drop(one);
    } else setBringing(all => all.map(other => (other.id === one.id ? { ...one, error: answer.error } : other)));
    uploads.reload();
  }
  const drop = ({ id }: Bringing) => setBringing(all => all.filter(one => one.id !== id));

  function forget(one: Bringing) {
    URL.revokeObjectURL(one.address);
    drop(one);
  }
  async function choose(files: readonly File[]) {
    const chosen = files.map(file => ({
      id: crypto.randomUUID(),
      name: file.name,
      address: URL.createObjectURL(file),
      bring: productMediaService.bring(place, file),
    }));
    setBringing(all => [...chosen, ...all]);
    // One after the other, so that they stand on the page of the product as they were chosen.
    for (const one of chosen) await bring(one);
  }
  /** Those of the draft first, numbered as there, also while not all of them are listed. */
  const order = [...new Set([...assigned, ...listed.map(({ mediaId }) => mediaId)])];
  const placeOf = ({ mediaId }: ProductMediaUpload) => order.indexOf(mediaId);
  const shown = listed.toSorted((one, other) => placeOf(one) - placeOf(other));
  const nameOf = (upload: ProductMediaUpload) => t('picture.numbered', { number: placeOf(upload) + 1 });
  /** Two pictures may look the same here, or not be seen at all. */
  const describe = (upload: ProductMediaUpload) => {
    const { declaration, width, height } = upload;
    return [
      nameOf(upload),
      declaration.mimeType.replace('image/', '').toUpperCase(),
      t('upload.size', { size: writePlainNumber(Math.ceil(declaration.sizeBytes / 1_024), locale) }),
      ...(width && height ? [`${writePlainNumber(width, locale)} × ${writePlainNumber(height, locale)}`] : []),
    ].join(' · ');
  };
  const canAdd = (upload: ProductMediaUpload) => isReady(upload) && !assigned.includes(upload.mediaId);
  const { hasMore = false } = (uploads.state === 'there' && uploads.data?.data) || {};
  return (
    <section className="business-product-pictures" aria-label={t('picture.title')}>
      <GroupHeading
        action={
          <Button size="s" icon="plus" onClick={() => chooser.current?.click()}>
            {t('upload.verb')}
          </Button>
        }
      >
        {t('picture.title')}
      </GroupHeading>
      <FileInput ref={chooser} multiple label={t('upload.file')} accept={pictureTypes.join()} onChoose={choose} />
      <p>{t('upload.formats')}</p>
      <WhenLoaded loaded={uploads} topic="uploadsRefusal" skeleton={<Skeleton rows={1} />}>
        {() => null}
      </WhenLoaded>
      <ul>
        {bringing.map(one => (
          <li key={one.id}>
            <span>
              <PageImage src={one.address} alt={one.name} />
            </span>
            {one.error ? (
              <>
                <p role="alert">{explainUploadRefusal(one.error, locale)}</p>
                <div>
                  {one.error.code !== 'FILE_INVALID' && (
                    <Button size="s" onClick={() => void bring(one)}>
                      {t('upload.again')}
                    </Button>
                  )}
                  <Button size="s" kind="quiet" onClick={() => forget(one)}>
                    {t('upload.forget')}
                  </Button>
                </div>
              </>
            ) : (
              <p role="status">{t('upload.busy')}</p>
            )}
          </li>
        ))}
        {shown.map(upload => (
          <li key={upload.uploadId}>
            <span>
              {addresses.get(upload.mediaId) ? (
                <PageImage src={addresses.get(upload.mediaId)} alt={nameOf(upload)} loading="lazy" />
              ) : (
                <Icon name="image" />
              )}
            </span>
            <p>{describe(upload)}</p>
            {assigned.includes(upload.mediaId) ? (
              <Tag tone="accent">{t('upload.inDraft')}</Tag>
            ) : canAdd(upload) ? (
              <Button size="s" disabled={!onAdd} onClick={() => onAdd?.(upload.mediaId)}>
                {t('upload.add')}
              </Button>
            ) : (
              <p role="status">{t(`uploadState.${nameState(upload.state)}`)}</p>
            )}
          </li>
        ))}
      </ul>
      {hint && listed.some(canAdd) && <p>{hint}</p>}
      {!listed.length && !bringing.length && uploads.state === 'there' && <p>{t('upload.none')}</p>}
      {hasMore && (
        <Button size="s" onClick={onMore}>
          {t('upload.more')}
        </Button>
      )}
      <p>{t('upload.separate')}</p>
    </section>
  );
}

const states = ['reserved', 'queued', 'processing', 'ready_for_review', 'blocked', 'failed'] as const;

/** The backend may know more states than the application has words for. */
const nameState = (state: string) => states.find(one => one === state) ?? 'unknown';
