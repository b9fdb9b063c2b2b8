import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { productText } from '../../products/productText.ts';
import { type CategoryChange, mostProducts } from '../categoryRecords.ts';
import type { CategoryDialogProps } from './categoryDialog.ts';

/** From so many products on, people search. */
const manyProducts = 9;

/** Which products stand in a category. Each stands in one, so those of others can't be chosen. */
export function ChooseProductsDialog({ category, draft, names = new Map(), change, onClose }: CategoryDialogProps) {
  const { t, locale } = useTranslation('categories');
  const { t: tCommon } = useTranslation('common');
  const { t: tProduct } = productText.useTexts();
  const { categoryId = '', label, draftProductIds = [], publishedProductIds = [] } = category ?? {};
  const [chosen, setChosen] = useState(draftProductIds);
  const [search, setSearch] = useState('');
  // Those that everybody still finds here keep their places until the next publication.
  const isFull = new Set([...chosen, ...publishedProductIds]).size >= mostProducts;
  const words = search.trim().toLocaleLowerCase(locale);
  const shown = [...names].filter(([, name]) => name.toLocaleLowerCase(locale).includes(words));

  /** What goes makes room for what comes. */
  const listChanges = (): CategoryChange[] => [
    ...draftProductIds
      .filter(one => !chosen.includes(one))
      .map(productId => ({ kind: 'unassign_product', categoryId, productId }) as const),
    ...chosen
      .filter(one => !draftProductIds.includes(one))
      .map(productId => ({ kind: 'assign_product', categoryId, productId }) as const),
  ];
  return (
    <FormDialog
      className="business-category-products"
      title={t('choose')}
      description={label}
      verb={tCommon('action.save')}
      topic="categoryRefusal"
      onSubmit={() => change(...listChanges())}
      onClose={onClose}
    >
      {names.size >= manyProducts && (
        <SearchInput placeholder={tProduct('shelf.search')} value={search} onChange={setSearch} />
      )}
      {shown.length ? (
        <ul>
          {shown.map(([productId, name]) => {
            const isChosen = chosen.includes(productId);
            const other = draft.categories.find(
              one => one.categoryId !== categoryId && one.draftProductIds.includes(productId),
            );
            return (
              <li key={productId}>
                <Checkbox
                  label={<bdi>{name}</bdi>}
                  hint={other?.label}
                  checked={isChosen}
                  disabled={Boolean(other) || (isFull && !isChosen && !publishedProductIds.includes(productId))}
                  onChange={next => setChosen(next ? [...chosen, productId] : chosen.filter(one => one !== productId))}
                />
              </li>
            );
          })}
        </ul>
      ) : (
        <EmptyRoom small scene="telescope" title={tProduct(words ? 'shelf.noMatch' : 'shelf.empty')} />
      )}
      <p>{t('capacity')}</p>
    </FormDialog>
  );
}
