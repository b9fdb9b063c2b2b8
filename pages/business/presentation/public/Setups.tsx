import { type FocusEvent, Fragment, type KeyboardEvent, use, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { ListHeading } from '#ui/lists/ListHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { CatalogueItem } from '../../catalogue/catalogueService.ts';
import { formatOfferPrice } from '../../product/describeOffer.ts';
import type { Scene } from '../presentationContent.ts';
import { placeOf, ScenePreview } from '../ScenePreview.tsx';
import { PointedProduct } from './PointedProduct.tsx';
import './Setups.css';

interface SetupsProps {
  scenes: readonly Scene[];
  products: readonly CatalogueItem[];
  onOpen: ((product: CatalogueItem) => void) | undefined;
}

/** What is pointed at: by the keyboard, by the mouse, and by whoever wants it to stay. */
interface Pointed {
  readonly focused?: string | undefined;
  readonly hovered?: string | undefined;
  readonly pinned?: string | undefined;
}

/** Products that a business shows together, a setup at a time. Whatever is pointed at is marked in both places. */
export function Setups({ scenes, products, onOpen }: SetupsProps) {
  const { t, locale } = useTranslation('business');
  const [chosenId, setChosen] = useState<string>();
  const [pointed, setPointed] = useState<Pointed>({});
  const activeId = pointed.focused ?? pointed.hovered ?? pointed.pinned;
  const scene = scenes.find(({ id }) => id === chosenId) ?? scenes[0]!;
  const titleOf = (one: Scene) => one.title.trim() || t('showcase.setup', { number: scenes.indexOf(one) + 1 });
  const point = (next: Pointed) => setPointed(last => ({ ...last, ...next }));
  const shown = scene.items.flatMap(item => products.find(({ productId }) => productId === item.productId) ?? []);

  const pin = (productId: string) =>
    point(pointed.pinned === productId ? { pinned: undefined, focused: undefined } : { pinned: productId });
  const keys = {
    onBlur({ relatedTarget }: FocusEvent) {
      // The card of a product comes after its point.
      if (!relatedTarget?.closest('.business-setup-card')) point({ focused: undefined });
    },
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Escape' || !activeId) return;
      event.stopPropagation();
      setPointed({});
    },
  };
  const setup = (
    <div className="business-setup">
      <div onPointerLeave={() => point({ hovered: undefined })}>
        <ScenePreview items={scene.items} products={products}>
          {(item, number) => {
            const { productId } = item;
            const product = shown.find(one => one.productId === productId);
            const isActive = activeId === productId;
            return (
              <Fragment key={productId}>
                <button
                  type="button"
                  className="business-setup-point"
                  style={placeOf(item)}
                  data-active={isActive}
                  aria-label={`${number}: ${product?.name}`}
                  aria-expanded={isActive}
                  onPointerEnter={() => point({ hovered: productId })}
                  onFocus={() => point({ focused: productId })}
                  onClick={() => pin(productId)}
                  {...keys}
                >
                  {number}
                </button>
                {isActive && product && <PointedProduct {...keys} place={item} product={product} onOpen={onOpen} />}
              </Fragment>
            );
          }}
        </ScenePreview>
      </div>
      <div>
        <h4 aria-level={4 - use(HeadingLift)}>{titleOf(scene)}</h4>
        <ListHeading
          title={t('setup.title')}
          count={`${shown.length} ${t('count.products', { count: shown.length })}`}
        />
        {/* biome-ignore lint/a11y/useSemanticElements: these are buttons, not fields */}
        <div role="group" aria-label={t('setup.products')}>
          {shown.map((product, index) => (
            <ListRow
              key={product.productId}
              start={<b data-active={activeId === product.productId}>{index + 1}</b>}
              title={product.name}
              detail={product.offer && formatOfferPrice(product.offer, locale)}
              onClick={onOpen && (() => onOpen(product))}
              onPointerEnter={() => point({ hovered: product.productId })}
              onPointerLeave={() => point({ hovered: undefined })}
              onFocus={() => point({ focused: product.productId })}
              {...keys}
            />
          ))}
        </div>
        {scene.description && <p>{scene.description}</p>}
      </div>
    </div>
  );
  return (
    <section className="business-setups">
      <GroupHeading hint={t('showcase.points')}>{t('showcase.setups')}</GroupHeading>
      {scenes.length > 1 ? (
        <Tabs
          label={t('showcase.choose')}
          value={scene.id}
          options={scenes.map(one => ({ value: one.id, label: titleOf(one) }))}
          onChange={id => {
            setChosen(id);
            setPointed({});
          }}
        >
          {setup}
        </Tabs>
      ) : (
        setup
      )}
    </section>
  );
}
