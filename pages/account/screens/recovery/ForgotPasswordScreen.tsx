import { type SubmitEvent, useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { authErrorKey } from '../../auth/authErrorMap.ts';
import type { AuthErrorCode } from '../../auth/authResult.ts';
import { authService } from '../../auth/authService.ts';
import { PersonalDataNotice } from '../../legal/PersonalDataNotice.tsx';
import { BackToSignIn } from '../BackToSignIn.tsx';
import { useKeptFocus } from '../fields/useKeptFocus.ts';

interface ForgotPasswordScreenProps {
  /** What somebody has just tried to sign in with. */
  identifier: string;
  onBack: () => void;
}

/** Answers alike whether or not the address has an account. */
export function ForgotPasswordScreen({ identifier, onBack }: ForgotPasswordScreenProps) {
  const { t } = useTranslation('auth');
  const [email, setEmail] = useState(identifier.includes('@') ? identifier.trim() : '');
  const [isBusy, setBusy] = useState(false);
  const [isSent, setSent] = useState(false);
  const [errorCode, setErrorCode] = useState<AuthErrorCode | null>(null);
  const isUnderWay = useRef(false);
  useKeptFocus(isBusy);

  async function request() {
    if (isUnderWay.current) return;
    isUnderWay.current = true;
    setBusy(true);
    setErrorCode(null);
    const result = await authService.requestPasswordReset(email);
    if (result.ok) setSent(true);
    else setErrorCode(result.error.code);
    setBusy(false);
    isUnderWay.current = false;
  }

  function submit(event: SubmitEvent) {
    event.preventDefault();
    void request();
  }

  const error = errorCode && (
    <Notice tone="danger" icon="warning">
      {t(authErrorKey(errorCode))}
    </Notice>
  );
  return (
    <AuthFrame key={String(isSent)} name={isSent ? 'recoverySent' : 'recovery'} label={t('recovery.frameAria')}>
      <AuthCard
        icon={isSent ? 'mail' : undefined}
        title={t('recovery.title')}
        subtitle={
          isSent ? (
            <span role="status">{`${t('recovery.success')} ${t('approved.recoverySpam')}`}</span>
          ) : (
            t('recovery.subtitle')
          )
        }
      >
        <PersonalDataNotice context="account" />
        {isSent ? (
          error
        ) : (
          <Form className="shell-auth-form" onSubmit={submit}>
            <Field label={t('field.email')} disabled={isBusy}>
              <TextInput
                size="l"
                type="email"
                value={email}
                onChange={setEmail}
                autoComplete="email"
                placeholder={t('field.email.placeholder')}
                required
                disabled={isBusy}
                data-first-focus
              />
            </Field>
            {error}
            <Button kind="primary" size="l" type="submit" busy={isBusy} disabled={!email.trim()}>
              {isBusy ? t('recovery.submitting') : t('recovery.submit')}
            </Button>
          </Form>
        )}
        <BackToSignIn onBack={onBack}>
          {isSent && (
            <button type="button" className="shell-auth-link" disabled={isBusy} onClick={request}>
              {isBusy ? t('recovery.submitting') : t('approved.recoveryResend')}
            </button>
          )}
        </BackToSignIn>
      </AuthCard>
    </AuthFrame>
  );
}
