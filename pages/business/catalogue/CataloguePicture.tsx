import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Heard } from '#ui/controls/Heard.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { pictureAddress } from '../product/pictureAddress.ts';
import type { CatalogueItem } from './catalogueService.ts';

/** The picture of a product whose name stands beside it. */
export function CataloguePicture({ image }: Pick<CatalogueItem, 'image'>) {
  const { t } = useTranslation('products');
  const [failedId, setFailed] = useState<string>();
  if (!image || image.id === failedId) {
    return (
      <>
        <Icon name="package" size={32} />
        <Heard>{t('gallery.none')}</Heard>
      </>
    );
  }
  const address = pictureAddress(image.delivery);
  return <PageImage src={address} alt="" loading="lazy" draggable={false} onError={() => setFailed(image.id)} />;
}
