import { useState } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tabs } from '#ui/choices/Tabs.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { pictureAddress } from '../pictureAddress.ts';
import type { PublishedProduct } from '../publishedProduct.ts';
import type { ProductConfiguration } from '../resolveProductConfiguration.ts';
import { AttributeValue } from './AttributeValue.tsx';
import { useSizeRows } from './ProductSize.tsx';
import './ProductInformationTabs.css';

const highlightIcons: Readonly<Record<string, IconName>> = {
  dimensions: 'ruler',
  delivery: 'truck',
  warranty: 'shield',
  support: 'support',
  image: 'image',
  community: 'users',
};

interface ProductInformationProps {
  product: PublishedProduct;
  configuration: ProductConfiguration;
}

/** What the business tells about its product. Only what it has told has a tab. */
export function ProductInformationTabs({ product, configuration }: ProductInformationProps) {
  const { t } = useTranslation('products');
  const { identity, highlights, specGroups } = product;
  const { packageContents, dimensions } = configuration;
  const isPhysical = identity.productType === 'physical_product';
  const tabs = [
    { value: 'about', label: t('tab.about'), isThere: highlights.length || identity.description },
    { value: 'details', label: t('tab.details'), isThere: specGroups.length || dimensions.length },
    { value: 'package', label: t(isPhysical ? 'tab.box' : 'tab.contents'), isThere: packageContents.length },
  ].filter(({ isThere }) => isThere);
  const [chosen, setChosen] = useState('about');
  const shown = tabs.find(({ value }) => value === chosen)?.value ?? tabs[0]?.value;
  if (!shown) return null;
  return (
    <Tabs
      className="business-product-information"
      label={t('tab.aria')}
      value={shown}
      onChange={setChosen}
      options={tabs.map(({ value, label }) => ({ value, label }))}
    >
      {shown === 'about' && <About product={product} />}
      {shown === 'details' && <Details groups={specGroups} dimensions={dimensions} />}
      {shown === 'package' && <Package things={packageContents} media={product.media} />}
    </Tabs>
  );
}

function About({ product: { identity, highlights, specGroups } }: Pick<ProductInformationProps, 'product'>) {
  const attributes = specGroups.flatMap(group => group.attributes);
  return (
    <>
      {highlights.length > 0 && (
        <ul>
          {highlights.map(({ id, iconKey, title, description, attributeId }) => {
            const icon = highlightIcons[iconKey ?? ''];
            const attribute = attributes.find(one => one.id === attributeId);
            return (
              <li key={id}>
                {icon && <Icon name={icon} size={20} />}
                <strong>{title}</strong>
                {attribute && <AttributeValue attribute={attribute} />}
                <p>{description}</p>
              </li>
            );
          })}
        </ul>
      )}
      {identity.description && <p className="business-product-words">{identity.description}</p>}
    </>
  );
}

function Details({
  groups,
  dimensions,
}: {
  groups: PublishedProduct['specGroups'];
  dimensions: ProductConfiguration['dimensions'];
}) {
  return (
    <>
      {groups
        .toSorted((one, other) => one.position - other.position)
        .map(({ id, title, attributes }) => (
          <section key={id}>
            <GroupHeading>{title}</GroupHeading>
            <KeyValue
              rows={attributes.map(attribute => ({
                label: attribute.label,
                value: <AttributeValue attribute={attribute} />,
              }))}
            />
          </section>
        ))}
      {dimensions.map(size => (
        <Size key={[size.variantId, size.mediaId].join()} size={size} />
      ))}
    </>
  );
}

function Size({ size }: { size: ProductConfiguration['dimensions'][number] }) {
  const { t } = useTranslation('products');
  return (
    <section>
      <GroupHeading>{t('size.title')}</GroupHeading>
      <KeyValue rows={useSizeRows(size)} />
    </section>
  );
}

function Package({
  things,
  media,
}: {
  things: ProductConfiguration['packageContents'];
  media: PublishedProduct['media'];
}) {
  const { t, locale } = useTranslation('products');
  return (
    <ul className="business-product-package">
      {things.map(({ id, mediaId, name, included, quantity, unit, description }) => {
        const picture = media.find(one => one.id === mediaId);
        return (
          <li key={id} data-included={included}>
            {picture ? <PageImage src={pictureAddress(picture.delivery)} alt="" /> : <Icon name="package" size={20} />}
            <strong>{name}</strong>
            <small>
              {[t(included ? 'package.included' : 'package.separate'), ...writeAmount(quantity, unit, locale)].join(
                ' · ',
              )}
            </small>
            {description && <p>{description}</p>}
          </li>
        );
      })}
    </ul>
  );
}

/** Nobody counts a single thing. */
function writeAmount(quantity: number | null, unit: string | null, locale: UiLanguageCode): string[] {
  if (quantity === null || (quantity === 1 && !unit)) return [];
  return [[writeNumber(quantity, locale), unit].filter(Boolean).join(' ')];
}
