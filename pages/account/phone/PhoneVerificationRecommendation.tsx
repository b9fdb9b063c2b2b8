import { useId } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import './PhoneVerificationRecommendation.css';

interface PhoneVerificationRecommendationProps {
  /** People who have just arrived read where they find it later. */
  isNewcomer?: boolean;
}

export function PhoneVerificationRecommendation({ isNewcomer = false }: PhoneVerificationRecommendationProps) {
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
