/*
 * Tells, ahead of the registration form, why a date of birth is asked for. The purpose and the
 * privacy sentence stay in sight, the two further paragraphs wait in the disclosure, and the link
 * only reports to its owner, who decides how the privacy text opens.
 */
import { useId } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import { registrationCopy } from '../../registration/registrationCopy.ts';
import './AgeAssuranceNotice.css';

/** Why a registration asks for a date of birth, before it does. */
export function AgeAssuranceNotice({ onOpenPrivacy }: { onOpenPrivacy: () => void }) {
  const { t, locale } = useTranslation('auth');
  const copy = registrationCopy(locale);
  // Ties the aside to its own heading; a fixed id could clash if the notice were rendered twice.
  const titleId = useId();
  return (
    <aside role="note" className="account-age-notice" aria-labelledby={titleId}>
      <h2 id={titleId}>{copy.ageNoticeTitle}</h2>
      <p>
        {copy.ageNoticePurpose} {copy.birthPrivacy}
      </p>
      <Disclosure heading={copy.ageNoticeDetails}>
        <p>{copy.ageNoticeVerification}</p>
        <p>{copy.ageNoticeDocuments}</p>
      </Disclosure>
      <button type="button" className="shell-auth-link" onClick={onOpenPrivacy}>
        {t('legal.link.privacy')}
      </button>
    </aside>
  );
}
