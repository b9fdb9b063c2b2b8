import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { CataloguePicture } from '../../catalogue/CataloguePicture.tsx';
import type { CatalogueItem } from '../../catalogue/catalogueService.ts';
import { ItemList } from '../../products/ItemList.tsx';
import { longestInPresentation, mostChips, mostSlides, type Slide } from '../presentationContent.ts';
import { PresentationProductSelect } from './PresentationProductSelect.tsx';
import { showcaseText } from './showcaseText.ts';

interface SlideFieldsProps {
  slides: readonly Slide[];
  products: readonly CatalogueItem[];
  onChange: (slides: readonly Slide[]) => void;
}

/** Just as typed, so that people can go on typing: `tidyChips` has the last word. */
const readChips = (typed: string): readonly string[] =>
  (typed ? typed.split(',') : []).slice(0, mostChips).map(chip => chip.slice(0, longestInPresentation.chip));

/** With a space after each comma, whether or not somebody types it. */
const writeChips = (chips: readonly string[]): string => chips.join(',').replaceAll(/,(?=[^\s,])/g, ', ');

/** The products that stand out, each with words of its own. */
export function SlideFields({ slides, products, onChange }: SlideFieldsProps) {
  const { t } = showcaseText.useTexts();
  const { t: tPage } = useTranslation('business');
  const taken = slides.map(({ productId }) => productId);
  const find = (id: string) => products.find(({ productId }) => productId === id);
  const next = products.find(({ productId }) => !taken.includes(productId));
  const make = ({ productId }: CatalogueItem): Slide => ({
    id: crypto.randomUUID(),
    productId,
    headline: '',
    description: '',
    chips: [],
  });
  return (
    <section>
      <GroupHeading hint={t('slides.hint')}>{tPage('showcase.spotlight')}</GroupHeading>
      <ItemList
        items={slides}
        onChange={onChange}
        titleOf={({ productId }) => find(productId)?.name ?? t('product.missing')}
        picture={({ productId }) => <CataloguePicture image={find(productId)?.image ?? null} />}
        add={next && slides.length < mostSlides ? { label: t('slides.add'), make: () => make(next) } : undefined}
      >
        {({ productId, headline, description, chips }, change) => (
          <>
            <PresentationProductSelect
              value={productId}
              products={products}
              taken={taken}
              onChange={productId => change({ productId })}
            />
            <Field label={t('headline')}>
              <TextInput
                value={headline}
                maxLength={longestInPresentation.headline}
                onChange={headline => change({ headline })}
              />
            </Field>
            <Field label={t('description')}>
              <TextArea
                rows={2}
                value={description}
                maxLength={longestInPresentation.description}
                onChange={description => change({ description })}
              />
            </Field>
            <Field label={t('chips')} hint={t('chips.hint')}>
              <TextInput value={writeChips(chips)} onChange={typed => change({ chips: readChips(typed) })} />
            </Field>
          </>
        )}
      </ItemList>
    </section>
  );
}
