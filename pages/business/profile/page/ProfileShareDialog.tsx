import { useState } from 'react';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ShareDialog } from '#people/sharing/ShareDialog.tsx';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import { Button } from '#ui/controls/Button.tsx';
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
  const { t: tSharing } = useTranslation('sharing');
  const link = serviceWebOrigin + path;
  const words = {
    link: t('share.link'),
    copied: t('share.copied'),
    copyFailed: t('share.failed'),
    close: tSharing('close'),
  };
  return (
    <ShareDialog
      subjectId={id}
      link={link}
      words={words}
      ways={<OtherApps title={name} link={link} />}
      onClose={onClose}
    >
      <PlaceCover seed={id} height="low" />
      <PlaceMark community={{ id, name }} size={64} />
      <b>{name}</b>
      <small>@{businessSlug}</small>
      <small>{t('share.hint')}</small>
    </ShareDialog>
  );
}

/** Hands the link to what the system knows to do with it, where there is such a thing. */
function OtherApps({ title, link: url }: { title: string; link: string }) {
  const { t } = useTranslation('business');
  const { t: tSharing } = useTranslation('sharing');
  const [said, setSaid] = useState<'handed' | 'failed'>();
  if (typeof navigator.share !== 'function') return null;

  async function handOn() {
    setSaid(undefined);
    try {
      await navigator.share({ title, url });
      setSaid('handed');
    } catch (error) {
      // Whoever closes it has nothing to be told.
      if ((error as Error).name !== 'AbortError') setSaid('failed');
    }
  }
  return (
    <>
      <Button icon="share" aria-label={tSharing('link.handOnAria')} onClick={handOn}>
        {tSharing('link.handOn')}
      </Button>
      {said && <p role="status">{t(`share.${said}`)}</p>}
    </>
  );
}
