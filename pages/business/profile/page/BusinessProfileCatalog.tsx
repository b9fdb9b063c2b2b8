import { useState } from 'react';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { useShownTogether } from '#core/loading/useShownTogether.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { CatalogueItem } from '../../catalogue/catalogueService.ts';
import { ProductCatalogue } from '../../catalogue/ProductCatalogue.tsx';
import { useCatalogueLook } from '../../catalogue/useCatalogueLook.ts';
import type { ReadCatalogue } from '../../catalogue/usePublicProfileCatalog.ts';
import type { Fresh } from '../../contract/businessCalls.ts';
import type { BusinessRecord } from '../../contract/businessRecord.ts';
import { openBusiness } from '../../opening/openBusiness.ts';
import { BusinessPostsSection } from '../../posts/BusinessPostsSection.tsx';
import { Showcase } from '../../presentation/Showcase.tsx';
import type { ShownPresentation } from '../../presentation/showcaseService.ts';
import { openQuickView } from '../../product/openQuickView.ts';

interface BusinessSectionsProps {
  business: BusinessRecord;
  catalogue: ReadCatalogue;
  showcase: Loaded<Fresh<ShownPresentation> | null>;
  categoryId: string | null;
  onCategory(categoryId: string | null): void;
}

type Section = 'showcase' | 'products' | 'posts';

/** What a business puts in front, what it sells, and what it writes. */
export function BusinessProfileCatalog({
  business,
  catalogue,
  showcase,
  categoryId,
  onCategory,
}: BusinessSectionsProps) {
  const { t } = useTranslation('business');
  const shell = useShell();
  const look = useCatalogueLook();
  const [chosen, setChosen] = useState<Section | undefined>(categoryId ? 'products' : undefined);
  const [lastCategoryId, setLastCategoryId] = useState(categoryId);
  // Whoever came for a category and then wants to see all products stays with them.
  if (categoryId !== lastCategoryId) {
    setLastCategoryId(categoryId);
    if (categoryId) setChosen('products');
  }
  const { slug: businessSlug } = business;
  const placeOf = ({ slug: productSlug, defaultVariantId: variantId }: CatalogueItem) =>
    ({ businessSlug, productSlug, variantId, countryCode: null }) as const;
  const isAwaited = showcase.state === 'waiting';
  const isShown = useShownTogether(true, !isAwaited);
  // A showcase that comes later takes nobody away from what they look at.
  if (isShown && isAwaited && !chosen) setChosen('products');
  if (!isShown) {
    return (
      <div className="business-page-sections">
        <Skeleton shape="cards" />
      </div>
    );
  }

  const found = showcase.state === 'there' ? showcase.data?.data : undefined;
  const shown = found && found.slides.length + found.scenes.length > 0 ? found : undefined;
  const first = shown ? 'showcase' : 'products';
  const section = chosen === 'showcase' && !shown ? first : (chosen ?? first);
  return (
    <Tabs
      className="business-page-sections"
      label={t('sections.aria')}
      value={section}
      onChange={setChosen}
      options={[
        ...(shown ? [{ value: 'showcase' as const, label: t('sections.showcase') }] : []),
        { value: 'products', label: t('sections.products') },
        { value: 'posts', label: t('posts.title') },
      ]}
    >
      {section === 'showcase' && shown && (
        <Showcase
          {...shown}
          onOpen={product => void openBusiness(shell, placeOf(product))}
          onQuickView={product => openQuickView(shell, placeOf(product))}
        />
      )}
      {section === 'posts' ? (
        <BusinessPostsSection business={business} />
      ) : (
        <ProductCatalogue
          catalogue={catalogue}
          look={look}
          businessSlug={businessSlug}
          categoryId={categoryId}
          onCategory={onCategory}
        />
      )}
    </Tabs>
  );
}
