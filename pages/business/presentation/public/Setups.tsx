import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { CatalogueItem } from '../../catalogue/catalogueService.ts';
import { writePrice } from '../../product/describeOffer.ts';
import type { Scene } from '../presentationContent.ts';
import { placeOf, SetupPicture } from '../SetupPicture.tsx';
import './Setups.css';

interface SetupsProps {
  scenes: readonly Scene[];
  products: readonly CatalogueItem[];
  onOpen: ((product: CatalogueItem) => void) | undefined;
}

/** Products that a business shows together, a setup at a time. Whatever is pointed at is marked in both places. */
export function Setups({ scenes, products, onOpen }: SetupsProps) {
  const { t, locale } = useTranslation('business');
  const [chosenId, setChosen] = useState<string>();
  const [activeId, setActive] = useState<string>();
  const scene = scenes.find(({ id }) => id === chosenId) ?? scenes[0]!;
  const titleOf = (one: Scene) => one.title.trim() || t('showcase.setup', { number: scenes.indexOf(one) + 1 });
  const watch = (productId: string) => ({
    onPointerEnter: () => setActive(productId),
    onPointerLeave: () => setActive(undefined),
    onFocus: () => setActive(productId),
    onBlur: () => setActive(undefined),
  });
  const shown = scene.items.flatMap(item => products.find(({ productId }) => productId === item.productId) ?? []);
  return (
    <section className="business-setups">
      <GroupHeading hint={t('showcase.points')}>{t('showcase.setups')}</GroupHeading>
      {scenes.length > 1 && (
        // biome-ignore lint/a11y/useSemanticElements: a fieldset would look like a form
        <div role="group" aria-label={t('showcase.choose')}>
          {scenes.map(one => (
            <Chip key={one.id} pressed={one === scene} onClick={() => setChosen(one.id)}>
              {titleOf(one)}
            </Chip>
          ))}
        </div>
      )}
      <div>
        <SetupPicture items={scene.items} products={products}>
          {(item, number) => {
            const product = products.find(({ productId }) => productId === item.productId);
            return (
              <button
                key={item.productId}
                type="button"
                className="business-setup-point"
                style={placeOf(item)}
                data-active={activeId === item.productId}
                aria-label={`${number}: ${product?.name}`}
                data-tooltip={product?.name}
                onClick={() => product && onOpen?.(product)}
                {...watch(item.productId)}
              >
                {number}
              </button>
            );
          }}
        </SetupPicture>
        <div>
          <h4>{titleOf(scene)}</h4>
          {scene.description && <p>{scene.description}</p>}
          {shown.map((product, index) => (
            <ListRow
              key={product.productId}
              start={<b data-active={activeId === product.productId}>{index + 1}</b>}
              title={product.name}
              detail={product.offer && writePrice(product.offer, locale)}
              onClick={onOpen && (() => onOpen(product))}
              {...watch(product.productId)}
            />
          ))}
        </div>
      </div>
    </section>
  );
}
