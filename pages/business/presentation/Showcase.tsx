import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { CataloguePicture } from '../catalogue/CataloguePicture.tsx';
import type { CatalogueItem } from '../catalogue/catalogueService.ts';
import { writePrice } from '../product/describeOffer.ts';
import type { Slide } from './presentationContent.ts';
import { Setups } from './public/Setups.tsx';
import type { ShownPresentation } from './showcaseService.ts';
import './Showcase.css';

interface ShowcaseProps extends ShownPresentation {
  /** Without it products are only looked at. */
  onOpen?: ((product: CatalogueItem) => void) | undefined;
}

/** What a business puts in front: single products with its own words, and setups of several. */
export function Showcase({ slides, scenes, products, onOpen }: ShowcaseProps) {
  const { t } = useTranslation('business');
  return (
    <div className="business-showcase">
      {slides.length > 0 && (
        <section>
          <GroupHeading hint={t('showcase.chosen')}>{t('showcase.spotlight')}</GroupHeading>
          {slides.map(slide => {
            const product = products.find(({ productId }) => productId === slide.productId);
            return product && <Spotlight key={slide.id} slide={slide} product={product} onOpen={onOpen} />;
          })}
        </section>
      )}
      {scenes.length > 0 && <Setups scenes={scenes} products={products} onOpen={onOpen} />}
    </div>
  );
}

interface SpotlightProps extends Pick<ShowcaseProps, 'onOpen'> {
  slide: Slide;
  product: CatalogueItem;
}

function Spotlight({ slide: { headline, description, chips }, product, onOpen }: SpotlightProps) {
  const { locale } = useTranslation('business');
  const { name, category, image, offer } = product;
  const price = offer && writePrice(offer, locale);
  return (
    <article className="business-spotlight">
      <span>
        <CataloguePicture image={image} />
      </span>
      <div>
        {category && <small>{category.label}</small>}
        <h4>
          {onOpen ? (
            <button type="button" onClick={() => onOpen(product)}>
              {name}
            </button>
          ) : (
            name
          )}
        </h4>
        {headline && <b>{headline}</b>}
        {description && <p>{description}</p>}
        {chips.length > 0 && (
          <p>
            {chips.map(word => (
              <Tag key={word} size="m">
                {word}
              </Tag>
            ))}
          </p>
        )}
        {price && <strong>{price}</strong>}
      </div>
    </article>
  );
}
