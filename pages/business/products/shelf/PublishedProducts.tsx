import { useState } from 'react';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { ProductCatalogue } from '../../catalogue/ProductCatalogue.tsx';
import { useCatalogueLook } from '../../catalogue/useCatalogueLook.ts';
import { usePublicProfileCatalog } from '../../catalogue/usePublicProfileCatalog.ts';
import { productText } from '../productText.ts';

/** The products of a business for those in its team who don't write them. */
export function PublishedProducts({ businessSlug }: { businessSlug: string | null }) {
  const { t } = productText.useTexts();
  return businessSlug ? (
    <Published businessSlug={businessSlug} />
  ) : (
    <EmptyRoom scene="shelf" title={t('shelf.empty')} />
  );
}

function Published({ businessSlug }: { businessSlug: string }) {
  const [categoryId, setCategoryId] = useState<string | null>(null);
  const catalogue = usePublicProfileCatalog(businessSlug, categoryId, { isKept: true });
  const look = useCatalogueLook();
  return (
    <ProductCatalogue
      catalogue={catalogue}
      look={look}
      businessSlug={businessSlug}
      categoryId={categoryId}
      onCategory={setCategoryId}
    />
  );
}
