import type { PointerEvent } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { NumberInput } from '#ui/fields/NumberInput.tsx';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import type { CatalogueItem } from '../../catalogue/catalogueService.ts';
import { mostPlaced, type PlacedProduct } from '../presentationContent.ts';
import { placeOf, ScenePreview } from '../ScenePreview.tsx';
import { PresentationProductSelect } from './PresentationProductSelect.tsx';
import './PlacedProducts.css';
import { movePicture, movePoint, placeNext } from './placing.ts';
import { showcaseText } from './showcaseText.ts';

interface PlacedProductsProps {
  /** What the setup is called. */
  name: string;
  items: readonly PlacedProduct[];
  products: readonly CatalogueItem[];
  onChange: (items: readonly PlacedProduct[]) => void;
}

const measures = ['x', 'y', 'imageX', 'imageY', 'imageWidth'] as const;

/** The products of one setup, and where each lies: moved by hand, or by its numbers. */
export function PlacedProducts({ name, items, products, onChange }: PlacedProductsProps) {
  const { t } = showcaseText.useTexts();
  const taken = items.map(({ productId }) => productId);
  const next = products.find(({ productId }) => !taken.includes(productId));
  const replace = (old: PlacedProduct, item: PlacedProduct) => onChange(items.with(items.indexOf(old), item));

  function drag(event: PointerEvent<HTMLElement>, item: PlacedProduct, move: typeof movePicture) {
    const { currentTarget: grabbed, clientX, clientY, pointerId } = event;
    const { width, height } = grabbed.parentElement!.getBoundingClientRect();
    const follow = (at: globalThis.PointerEvent) =>
      replace(item, move(item, (at.clientX - clientX) / width, (at.clientY - clientY) / height));
    grabbed.setPointerCapture(pointerId);
    grabbed.addEventListener('pointermove', follow);
    grabbed.addEventListener('lostpointercapture', () => grabbed.removeEventListener('pointermove', follow), {
      once: true,
    });
  }
  return (
    <div className="business-placed-products">
      {items.length > 0 && (
        <>
          <ScenePreview
            label={t('setup.picture', { name })}
            items={items}
            products={products}
            onGrab={(event, item) => drag(event, item, movePicture)}
          >
            {(item, number) => (
              <span
                key={`point ${item.productId}`}
                className="business-setup-point"
                style={placeOf(item)}
                onPointerDown={event => drag(event, item, movePoint)}
              >
                {number}
              </span>
            )}
          </ScenePreview>
          <p>{t('setup.drag')}</p>
        </>
      )}
      {items.map((item, index) => (
        <fieldset key={item.productId}>
          <PresentationProductSelect
            label={t('product.numbered', { number: index + 1 })}
            value={item.productId}
            products={products}
            taken={taken}
            onChange={productId => replace(item, { ...item, productId })}
          />
          <IconButton
            icon="trash"
            label={t('product.remove', { number: index + 1 })}
            onClick={() => onChange(items.toSpliced(index, 1))}
          />
          <Disclosure heading={t('place.title')}>
            <div>
              {measures.map(name => (
                <Field key={name} label={t(`place.${name}`)}>
                  <NumberInput
                    min={name === 'imageWidth' ? 1 : 0}
                    max={100}
                    value={Math.round(item[name] * 100)}
                    onChange={part => part !== null && replace(item, { ...item, [name]: part / 100 })}
                  />
                </Field>
              ))}
            </div>
          </Disclosure>
        </fieldset>
      ))}
      {next && items.length < mostPlaced && (
        <Button size="s" icon="plus" onClick={() => onChange([...items, placeNext(next.productId, items.length)])}>
          {t('slides.add')}
        </Button>
      )}
    </div>
  );
}
