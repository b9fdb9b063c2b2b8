import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { type SellerConsent, sellerNoticeConsentStore } from './sellerNoticeConsentStore.ts';
import './SellerDestinationDialog.css';

interface SellerNoticeProps {
  domain: string;
  /** What the person is about to see there. */
  thing: string;
  consent: SellerConsent;
  /** They had asked for no notice, but the page didn't open. */
  isFailed: boolean;
  /** Answers nothing when the person has been told why it won't be. */
  onOpen(): Promise<ServiceResult | undefined>;
  onClose(): void;
}

/** Tells people that they leave the application, and for where. */
export function SellerDestinationDialog({ domain, thing, consent, isFailed, onOpen, onClose }: SellerNoticeProps) {
  const { t } = useTranslation('products');
  const [isRemembered, setRemembered] = useState(isFailed);
  const [isFirst, setFirst] = useState(true);

  async function submit() {
    setFirst(false);
    const answer = await onOpen();
    if (answer?.ok && !(isRemembered ? sellerNoticeConsentStore.remember : sellerNoticeConsentStore.forget)(consent)) {
      pushToast(t('seller.notRemembered'), 'error');
    }
    return answer;
  }
  return (
    <FormDialog
      size="s"
      title={t('seller.title')}
      description={t('seller.notice')}
      verb={t('seller.continue')}
      busyVerb={t('seller.opening')}
      icon="externalLink"
      failure={t('refusal.EXTERNAL_URL_OPEN_FAILED')}
      onSubmit={submit}
      onClose={onClose}
    >
      <p className="business-seller-card">
        <Icon name="lock" size={20} />
        <strong>{domain}</strong>
        <small>{thing}</small>
      </p>
      <Checkbox checked={isRemembered} onChange={setRemembered} label={t('seller.remember')} />
      {isFailed && isFirst && (
        <Notice tone="danger" icon="warning">
          {t('refusal.EXTERNAL_URL_OPEN_FAILED')}
        </Notice>
      )}
    </FormDialog>
  );
}
