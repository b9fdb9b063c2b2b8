import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import type { CatalogueItem } from '../../catalogue/catalogueService.ts';
import { ItemList } from '../../products/ItemList.tsx';
import { longestInPresentation, mostScenes, type Scene } from '../presentationContent.ts';
import { PlacedProducts } from './PlacedProducts.tsx';
import { showcaseText } from './showcaseText.ts';

interface SetupFieldsProps {
  scenes: readonly Scene[];
  products: readonly CatalogueItem[];
  onChange: (scenes: readonly Scene[]) => void;
}

/** Products that belong together, a picture for each such setup. */
export function SetupFields({ scenes, products, onChange }: SetupFieldsProps) {
  const { t } = showcaseText.useTexts();
  const { t: tPage } = useTranslation('business');
  const nameOf = (scene: Scene) => scene.title.trim() || tPage('showcase.setup', { number: scenes.indexOf(scene) + 1 });
  const make = (): Scene => ({ id: crypto.randomUUID(), title: '', description: '', items: [] });
  return (
    <section>
      <GroupHeading hint={t('setups.hint')}>{tPage('showcase.setups')}</GroupHeading>
      <ItemList
        items={scenes}
        onChange={onChange}
        titleOf={scene => {
          const name = nameOf(scene);
          const isWhole = scene.items.every(item => products.some(({ productId }) => productId === item.productId));
          return isWhole ? name : `${name} · ${t('product.missing')}`;
        }}
        add={scenes.length < mostScenes ? { label: t('setup.add'), make } : undefined}
      >
        {(scene, change) => (
          <>
            <Field label={t('setup.name')}>
              <TextInput
                value={scene.title}
                maxLength={longestInPresentation.title}
                onChange={title => change({ title })}
              />
            </Field>
            <Field label={t('description')}>
              <TextArea
                rows={2}
                value={scene.description}
                maxLength={longestInPresentation.description}
                onChange={description => change({ description })}
              />
            </Field>
            <PlacedProducts
              name={nameOf(scene)}
              items={scene.items}
              products={products}
              onChange={items => change({ items })}
            />
          </>
        )}
      </ItemList>
    </section>
  );
}
