import { useState } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { pictureAddress } from '../product/pictureAddress.ts';
import type { CatalogueItem } from './catalogueService.ts';

/** The picture of a product whose name stands beside it. */
export function CataloguePicture({ image }: Pick<CatalogueItem, 'image'>) {
  const [failedId, setFailed] = useState<string>();
  if (!image || image.id === failedId) return <Icon name="package" size={32} />;
  const address = pictureAddress(image.delivery);
  return <PageImage src={address} alt="" loading="lazy" draggable={false} onError={() => setFailed(image.id)} />;
}
