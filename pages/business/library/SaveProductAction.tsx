import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { useFresh } from '../contract/useFresh.ts';
import type { ProductPieceProps } from '../product/productPlaces.ts';
import type { ProductLibraryTargetRef } from './libraryRecords.ts';
import { productLibraryService } from './productLibraryService.ts';

const loadSaveDialog = async () => (await import('./SaveShownDialog.tsx')).SaveShownDialog;

/** Says whether somebody keeps a product, and opens where they decide it. */
export function SaveProductAction(piece: ProductPieceProps) {
  const { product, configuration } = piece;
  const { t } = useTranslation('keeping');
  const { dialogs } = useShell();
  const target: ProductLibraryTargetRef = {
    kind: 'product',
    productId: product.identity.productId,
    revisionId: product.revision.id,
    variantId: configuration.variant?.id ?? null,
  };
  const known = useFresh(target.productId, () => productLibraryService.getContext(target), { isKept: true });
  const isSaved = known.state === 'there' && known.data.data.context.target?.saved === true;
  return (
    <Button
      kind={isSaved ? 'soft' : 'default'}
      icon="bookmark"
      aria-label={t('save.aria')}
      aria-haspopup="dialog"
      aria-pressed={isSaved}
      onClick={() => void dialogs.open(loadSaveDialog, { piece, onChanged: known.reload })}
    >
      {t(isSaved ? 'save.saved' : 'save.verb')}
    </Button>
  );
}
