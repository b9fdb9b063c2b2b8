import { useId } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import './PhoneVerification.css';

interface PhoneVerificationProps {
  /** People who have just arrived read where they find it later. */
  isNewcomer?: boolean;
}

export function PhoneVerification({ isNewcomer = false }: PhoneVerificationProps) {
  const { t } = useTranslation('account');
  const titleId = useId();
  return (
    <section
      className="account-phone"
      data-phone-verification={isNewcomer ? 'onboarding' : 'settings'}
      aria-labelledby={titleId}
    >
      <h3 id={titleId}>{t('phone.title')}</h3>
      <p>{t(isNewcomer ? 'phone.recommendedLater' : 'phone.recommended')}</p>
      <p>{t('phone.unavailable')}</p>
    </section>
  );
}
