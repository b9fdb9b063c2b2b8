import { use, useMemo, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import type { BusinessLinkTarget } from '#shell/links/businessLinkRoutes.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { productActions, productParts, productSeller } from '../productPlaces.ts';
import type { PublishedProduct } from '../publishedProduct.ts';
import { resolveProductConfiguration } from '../resolveProductConfiguration.ts';
import type { LatestProduct } from '../useProduct.ts';
import { choiceOf, type OptionChoice, resolveVariantSelection, toChoosable } from '../variantSelection.ts';
import { ProductConditions } from './ProductConditions.tsx';
import { ProductInformationTabs } from './ProductInformationTabs.tsx';
import { ProductMediaGallery } from './ProductMediaGallery.tsx';
import { ProductPurchaseSummary } from './ProductPurchaseSummary.tsx';
import { ProductVariantSelector } from './ProductVariantSelector.tsx';
import { SellerRow } from './SellerRow.tsx';
import './PublicProductPage.css';

interface ProductPageProps {
  product: PublishedProduct;
  latest: LatestProduct;
  target: BusinessLinkTarget;
  /** Goes to another variant, for another country, or to another product of the same business. */
  onShow(next: Partial<BusinessLinkTarget>): void;
  onBusiness(): void;
  /** What it shows is no longer what the business offers. */
  onOutdated(): void;
}

export function PublicProductPage({ product, latest, target, onShow, onBusiness, onOutdated }: ProductPageProps) {
  const { t } = useTranslation('products');
  const { identity, category, hotspots, relatedProducts } = product;
  const choosable = useMemo(() => toChoosable(product), [product]);
  const shownId = target.variantId?.toLowerCase() ?? product.defaultVariantId;
  // The place says which variant is shown. Only what leads to none yet is kept here.
  const [made, setMade] = useState<{ instead: string | null; choice: OptionChoice }>();
  // Whoever comes back to a variant, as from the news of its price, wants that one.
  if (made && made.instead !== shownId) setMade(undefined);
  const choice = made && made.instead === shownId ? made.choice : choiceOf(choosable, shownId);
  const selection = resolveVariantSelection(choosable, choice);
  const chosenId = selection.state === 'ready' ? (selection.variant?.id ?? null) : shownId;
  // Until a choice leads to a variant, the last one stays in sight.
  const configuration =
    resolveProductConfiguration(product, chosenId, target.countryCode) ??
    resolveProductConfiguration(product, null, target.countryCode)!;
  const { media, dimensions } = configuration;
  const piece = { product, latest, configuration, countryCode: target.countryCode, onOutdated };
  // Nobody saves a variant, asks about it or waits for its price while they have chosen something else.
  const chosen = selection.state === 'ready' ? configuration : { ...configuration, variant: null, offer: null };

  function choose(next: OptionChoice) {
    setMade({ instead: shownId, choice: next });
    const found = resolveVariantSelection(choosable, next);
    if (found.state === 'ready' && found.variant) onShow({ variantId: found.variant.id });
  }
  return (
    <div className="business-product-page">
      <ProductMediaGallery
        key={media.map(({ id }) => id).join()}
        media={media}
        hotspots={hotspots}
        dimensions={dimensions}
      />
      <aside aria-label={t('offer.aria')}>
        <div>
          <header>
            {category && <Tag size="m">{category.label}</Tag>}
            <h2 aria-level={2 - use(HeadingLift)}>{identity.name}</h2>
            {identity.shortDescription && <p>{identity.shortDescription}</p>}
          </header>
          <SellerRow seller={identity} onOpen={onBusiness} onGone={onOutdated} />
          <ProductPurchaseSummary
            product={product}
            selection={selection}
            configuration={configuration}
            countryCode={target.countryCode}
            onCountry={countryCode => onShow({ countryCode })}
            onOutdated={onOutdated}
          >
            <ProductVariantSelector choosable={choosable} offers={product.offers} choice={choice} onChoose={choose} />
          </ProductPurchaseSummary>
          <div className="business-product-actions">
            <SlotPlace slot={productActions} props={{ ...piece, configuration: chosen }} />
          </div>
        </div>
        <ProductConditions productType={identity.productType} conditions={configuration.conditions} />
        {/* Comes later, and moves nothing down here. */}
        <SlotPlace slot={productSeller} props={piece} />
      </aside>
      <article>
        <ProductInformationTabs key={identity.productId} product={product} configuration={configuration} />
        <SlotPlace slot={productParts} props={{ ...piece, configuration: chosen }} />
        {relatedProducts.length > 0 && (
          <section>
            <GroupHeading>{t('related.title')}</GroupHeading>
            {relatedProducts.map(({ productId, slug, name, shortDescription }) => (
              <ListRow
                key={productId}
                title={name}
                detail={shortDescription}
                end={<Icon name="chevronRight" size="sm" />}
                onClick={() => onShow({ productSlug: slug, variantId: null })}
              />
            ))}
          </section>
        )}
      </article>
    </div>
  );
}
