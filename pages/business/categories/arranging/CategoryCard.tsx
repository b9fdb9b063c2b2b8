import { use } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { productText } from '../../products/productText.ts';
import { type DraftCategory, mostProducts } from '../categoryRecords.ts';

interface CategoryCardProps {
  category: DraftCategory;
  /** What products are called, by their ids. */
  names: ReadonlyMap<string, string> | undefined;
  /** Nobody could say which products there are. */
  isUnlisted: boolean;
  isBusy: boolean;
  onOpen: (what: 'edit' | 'choose' | 'archive') => void;
  /** Undefined for the first. */
  onUp: (() => void) | undefined;
  /** Undefined for the last. */
  onDown: (() => void) | undefined;
}

/** One category with its products, and what can be done with it. */
export function CategoryCard({ category, names, isUnlisted, isBusy, onOpen, onUp, onDown }: CategoryCardProps) {
  const { t } = useTranslation('categories');
  const { t: tCommon } = useTranslation('common');
  const { t: tProduct } = productText.useTexts();
  const { label: name, draftProductIds, publishedProductIds, assignedTotal } = category;
  const nameOf = (productId: string) => names && (names.get(productId) ?? t('missing'));
  const kept = publishedProductIds.filter(one => !draftProductIds.includes(one));
  return (
    <li className="business-category">
      <header>
        <h4 aria-level={4 - use(HeadingLift)}>
          <bdi>{name}</bdi>
        </h4>
        <small>{t('places', { count: assignedTotal, most: mostProducts })}</small>
        {isUnlisted ? (
          <small>{t('unlisted')}</small>
        ) : (
          <Button size="s" kind="quiet" disabled={!names} onClick={() => onOpen('choose')}>
            {t('choose')}
          </Button>
        )}
        <MenuButton
          icon="more"
          label={t('moreAria', { name })}
          items={[
            { label: tCommon('action.edit'), icon: 'edit', onSelect: () => onOpen('edit') },
            {
              label: tProduct('item.up', { name }),
              icon: 'arrowUp',
              disabled: isBusy || !onUp,
              onSelect: () => onUp?.(),
            },
            {
              label: tProduct('item.down', { name }),
              icon: 'arrowDown',
              disabled: isBusy || !onDown,
              onSelect: () => onDown?.(),
            },
            { label: t('archive.verb'), icon: 'trash', tone: 'danger', onSelect: () => onOpen('archive') },
          ]}
        />
      </header>
      {assignedTotal > 0 && (
        <ul>
          {draftProductIds.map(productId => (
            <li key={productId}>
              <Tag size="m">
                {nameOf(productId)}
                {!publishedProductIds.includes(productId) && ` · ${tProduct('upload.inDraft')}`}
              </Tag>
            </li>
          ))}
          {kept.map(productId => (
            <li key={productId}>
              <Tag size="m" tone="warning">
                {nameOf(productId)} · {t('kept')}
              </Tag>
            </li>
          ))}
        </ul>
      )}
    </li>
  );
}
