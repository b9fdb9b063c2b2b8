import type { DialogProps } from '#shell/kernel/dialogs.ts';
import type { ProductPieceProps } from '../product/productPlaces.ts';
import { useLatestShown } from '../product/useLatestProduct.ts';
import { SaveDialog } from './SaveDialog.tsx';

interface SaveShownDialogProps extends DialogProps {
  piece: ProductPieceProps;
  onChanged(): void;
}

/** Where somebody keeps the product whose page they look at. */
export function SaveShownDialog({ piece, ...dialog }: SaveShownDialogProps) {
  const { productId, revisionId, variantId } = useLatestShown(piece);
  return (
    <SaveDialog
      {...dialog}
      target={{ kind: 'product', productId, revisionId, variantId }}
      onOutdated={piece.onOutdated}
    />
  );
}
