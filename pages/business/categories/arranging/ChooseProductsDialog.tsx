import { useState } from 'react';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { productText } from '../../products/productText.ts';
import { type CategoryChange, mostProducts } from '../categoryRecords.ts';
import { CategoryForm } from './CategoryForm.tsx';
import type { CategoryDialogProps } from './categoryDialog.ts';

/** From so many products on, people search. */
const manyProducts = 9;

/** Which products stand in a category. Each stands in one, so those of others can't be chosen. */
export function ChooseProductsDialog({ category, draft, names = new Map(), change, onClose }: CategoryDialogProps) {
  const { t } = useTranslation('categories');
  const { t: tCommon } = useTranslation('common');
  const { t: tProduct } = productText.useTexts();
  const { categoryId = '', label, draftProductIds = [], publishedProductIds = [] } = category ?? {};
  /** What the person has ticked or unticked. The rest stays as it is, also if somebody else changes it meanwhile. */
  const [wanted, setWanted] = useState<ReadonlyMap<string, boolean>>(new Map());
  const [search, setSearch] = useState('');
  // Those that everybody still finds here keep their places until the next publication.
  const isChosen = (productId: string) => wanted.get(productId) ?? draftProductIds.includes(productId);
  /** Those that are gone keep their places, too, until somebody takes them out. */
  const gone = draftProductIds.filter(one => !names.has(one)).map(one => [one, t('missing')] as const);
  const products = new Map([...names, ...gone]);
  const chosen = [...products.keys()].filter(isChosen);
  const isFull = new Set([...chosen, ...publishedProductIds]).size >= mostProducts;
  const words = toPlainLetters(search.trim());
  const shown = [...products].filter(([, name]) => toPlainLetters(name).includes(words));

  /** What goes makes room for what comes. */
  const listChanges = (): CategoryChange[] => [
    ...draftProductIds
      .filter(one => !isChosen(one))
      .map(productId => ({ kind: 'unassign_product', categoryId, productId }) as const),
    ...chosen
      .filter(one => !draftProductIds.includes(one))
      .map(productId => ({ kind: 'assign_product', categoryId, productId }) as const),
  ];
  return (
    <CategoryForm
      category={category}
      draft={draft}
      className="business-category-products"
      title={t('choose')}
      description={label}
      verb={tCommon('action.save')}
      onSubmit={() => change(...listChanges())}
      onClose={onClose}
    >
      {names.size >= manyProducts && (
        <SearchInput placeholder={tProduct('shelf.search')} value={search} onChange={setSearch} />
      )}
      {shown.length ? (
        <ul>
          {shown.map(([productId, name]) => {
            const other = draft.categories.find(
              one => one.categoryId !== categoryId && one.draftProductIds.includes(productId),
            );
            return (
              <li key={productId}>
                <Checkbox
                  label={<bdi>{name}</bdi>}
                  hint={other?.label}
                  checked={isChosen(productId)}
                  disabled={
                    Boolean(other) || (isFull && !isChosen(productId) && !publishedProductIds.includes(productId))
                  }
                  onChange={next => setWanted(new Map(wanted).set(productId, next))}
                />
              </li>
            );
          })}
        </ul>
      ) : (
        <EmptyRoom small scene="telescope" title={tProduct(words ? 'shelf.noMatch' : 'shelf.empty')} />
      )}
      <p>{t('capacity')}</p>
    </CategoryForm>
  );
}
