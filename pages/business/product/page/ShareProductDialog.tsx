import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ShareDialog } from '#people/sharing/ShareDialog.tsx';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { type BusinessLinkTarget, buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { configureProduct } from '../configureProduct.ts';
import { pictureAddress } from '../pictureAddress.ts';
import type { PublishedProduct } from '../publishedProduct.ts';

interface ShareProductDialogProps extends DialogProps {
  product: PublishedProduct;
  /** With the variant that the person sees. */
  target: BusinessLinkTarget;
}

/** Shows what others will see, and where the link can go. */
export function ShareProductDialog({ product, target, onClose }: ShareProductDialogProps) {
  const { t } = useTranslation('products');
  const { productId, name, businessDisplayName } = product.identity;
  const variantId = target.variantId?.toLowerCase() ?? product.defaultVariantId;
  const [picture] = configureProduct(product, variantId, target.countryCode)?.media ?? [];
  return (
    <ShareDialog
      subjectId={productId}
      title={t('share.title')}
      link={serviceWebOrigin + buildBusinessLinkPath(target)}
      onClose={onClose}
    >
      {picture && <PageImage src={pictureAddress(picture.delivery)} alt="" className="business-shared-picture" />}
      <b>{name}</b>
      <small>{businessDisplayName}</small>
    </ShareDialog>
  );
}
