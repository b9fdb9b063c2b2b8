import { useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { CatalogProductCard } from '../../catalogue/CatalogProductCard.tsx';
import { openBusiness } from '../../opening/openBusiness.ts';
import type { ProductLibraryTargetRef, SavedProduct } from '../libraryRecords.ts';
import { useSavedLook } from './useSavedLook.ts';

const loadSaveDialog = async () => (await import('../SaveDialog.tsx')).SaveDialog;

/** A product that somebody keeps, as its business offers it now. */
export function SavedProductCard({ saved, onChanged }: { saved: SavedProduct; onChanged(): void }) {
  const { t } = useTranslation('keeping');
  const shell = useShell();
  const { productId, savedSelection, currentProduct: product } = saved;
  const { variantId } = savedSelection;
  const button = useRef<HTMLButtonElement>(null);
  const look = useSavedLook(saved, button);
  const revisionId = product?.revisionId ?? savedSelection.revisionId;
  const target: ProductLibraryTargetRef = { kind: 'product', productId, revisionId, variantId };
  const keep = (
    <IconButton
      ref={button}
      icon="bookmark"
      filled
      aria-haspopup="dialog"
      label={t('save.cardAria', { name: product?.name ?? t('saved.gone') })}
      data-tooltip={t('save.saved')}
      onClick={() => void shell.dialogs.open(loadSaveDialog, { target, onChanged })}
    />
  );
  if (!product || !look) {
    return (
      <li className="business-product-card">
        <span>
          <Icon name="package" size={32} />
        </span>
        <p>{t('saved.gone')}</p>
        <aside>{keep}</aside>
      </li>
    );
  }
  const { businessSlug, slug: productSlug, shortDescription } = product;
  const { businessDisplayName, variantTitle } = look;
  const item = {
    ...look,
    name: product.name,
    category: { label: businessDisplayName ?? `@${businessSlug}` },
    shortDescription: variantTitle ?? shortDescription,
  };
  return (
    <CatalogProductCard
      item={item}
      action={keep}
      onOpen={() => void openBusiness(shell, { businessSlug, productSlug, variantId, countryCode: null })}
    />
  );
}
