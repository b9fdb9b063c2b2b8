import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ShareDialog } from '#people/sharing/ShareDialog.tsx';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import type { BusinessRecord } from '../../contract/businessRecord.ts';

interface ProfileShareDialogProps extends DialogProps {
  business: BusinessRecord;
}

/** Shows what others will see, and where the link can go. */
export function ProfileShareDialog({ business, onClose }: ProfileShareDialogProps) {
  const { organizationId: id, displayName: name, slug: businessSlug } = business;
  const { t } = useTranslation('business');
  const path = buildBusinessLinkPath({ businessSlug, productSlug: null, variantId: null, countryCode: null });
  return (
    <ShareDialog subjectId={id} link={serviceWebOrigin + path} onClose={onClose}>
      <PlaceCover seed={id} height="low" />
      <PlaceMark community={{ id, name }} size={64} />
      <b>{name}</b>
      <small>@{businessSlug}</small>
      <small>{t('share.hint')}</small>
    </ShareDialog>
  );
}
