import { useId } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import './PhoneVerification.css';

/** Recommends nothing that can't be done yet. */
export function PhoneVerification() {
  const { t } = useTranslation('account');
  const titleId = useId();
  return (
    <section className="account-phone" aria-labelledby={titleId}>
      <h3 id={titleId}>{t('phone.title')}</h3>
      <p>{t('phone.unavailable')}</p>
    </section>
  );
}
