import { useId } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import './PhoneVerificationRecommendation.css';

/** Recommends what can't be done yet, and says so. */
export function PhoneVerificationRecommendation({ surface }: { surface: 'onboarding' | 'settings' }) {
  const { t } = useTranslation('account');
  const titleId = useId();
  return (
    <section className="phone-verification account-phone" data-phone-verification={surface} aria-labelledby={titleId}>
      <h3 id={titleId}>{t('phone.title')}</h3>
      <p>
        {t(surface === 'onboarding' ? 'phone.optional' : 'phone.optionalSettings')} {t('phone.unavailable')}
      </p>
    </section>
  );
}
