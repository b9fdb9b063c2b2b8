/*
 * Decides which of three views a registration shows: the waiting confirmation, the outcome for
 * somebody too young, or the form. The draft belongs to the caller and passes through unchanged;
 * only the minimum age that stopped somebody is kept here. A refusal on account of age can come
 * from the form's own check or from the service, and both end in the same view.
 */
import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import { Button } from '#ui/controls/Button.tsx';
import type { AuthErrorCode } from '../../auth/authResult.ts';
import { registrationCopy } from '../../registration/registrationCopy.ts';
import type { RegistrationIdentity } from '../../registration/registrationRules.ts';
import { type EmailConfirmation, EmailConfirmationPanel } from './EmailConfirmationPanel.tsx';
import { RegistrationForm } from './RegistrationForm.tsx';
import { emptyRegistration, type RegistrationDraft } from './registrationDraft.ts';

/**
 * The owner holds the draft, runs the request and passes the result back in; the screen only
 * reports changes and intentions.
 */
export interface RegisterScreenProps {
  draft: RegistrationDraft;
  onChange: (changes: Partial<RegistrationDraft>) => void;
  loading: boolean;
  /** How the last attempt ended. */
  errorCode: AuthErrorCode | null;
  notice: string | null;
  /** The address waits for its confirmation. */
  emailConfirmation: EmailConfirmation | null;
  /**
   * Gets the checked identity alone. Email address and password are not part of it and stay in
   * `draft`.
   */
  onSubmit: (identity: RegistrationIdentity) => void;
  onSwitchToLogin: () => void;
}

export function RegisterScreen({ emailConfirmation, ...form }: RegisterScreenProps) {
  const { errorCode, onChange, onSwitchToLogin } = form;
  // Stands above the early returns because hooks must run in the same order on every render. Once
  // set, it keeps the form away for as long as this screen stays mounted.
  const [minimumAge, setMinimumAge] = useState<number | null>(null);
  if (emailConfirmation) {
    // `onSignIn` comes after the spread, so it replaces one that `emailConfirmation` may carry.
    return (
      <AuthFrame name="emailConfirmation">
        <section className="shell-auth-card">
          <EmailConfirmationPanel {...emailConfirmation} onSignIn={onSwitchToLogin} />
        </section>
      </AuthFrame>
    );
  }
  const isAdultOnly = errorCode === 'REGISTRATION_TR_ADULT_ONLY';
  if (minimumAge !== null || isAdultOnly) {
    // The refusal by the service wins over a stored number: null selects the text without an age,
    // while 16 from the form would be put into `ageBody`.
    return <AgeOutcome minimumAge={isAdultOnly ? null : minimumAge} onDone={onSwitchToLogin} />;
  }
  // The draft is emptied too, so that nothing typed by somebody too young remains in it.
  const stop = (age: number) => {
    onChange(emptyRegistration);
    setMinimumAge(age);
  };
  return <RegistrationForm {...form} onUnderage={stop} />;
}

/** Without an age it was the service that refused, which has told of no number. */
function AgeOutcome({ minimumAge, onDone }: { minimumAge: number | null; onDone: () => void }) {
  const { t, locale } = useTranslation('auth');
  const copy = registrationCopy(locale);
  const text = minimumAge === null ? copy.turkeyAdultOnly : copy.ageBody({ age: minimumAge });
  return (
    <AuthFrame name="tooYoung" label={copy.ageTitle}>
      <AuthCard icon="info" title={copy.ageTitle} subtitle={<span role="status">{text}</span>}>
        <Button kind="primary" size="l" onClick={onDone}>
          {t('approved.understood')}
        </Button>
      </AuthCard>
    </AuthFrame>
  );
}
