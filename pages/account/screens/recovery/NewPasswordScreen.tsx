import { type SubmitEvent, useEffect, useState } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import type { SignInLink } from '#shell/links/deepLink.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { accountActivityService } from '../../activity/accountActivityService.ts';
import { authErrorKey } from '../../auth/authErrorMap.ts';
import type { AuthErrorCode, AuthResult } from '../../auth/authResult.ts';
import { authService } from '../../auth/authService.ts';
import { BackToSignIn } from '../BackToSignIn.tsx';
import { AuthenticatorCodeField } from '../fields/AuthenticatorCodeField.tsx';
import { PasswordField } from '../fields/PasswordField.tsx';
import { useKeptFocus } from '../fields/useKeptFocus.ts';
import { LinkOutcomeScreen } from './LinkOutcomeScreen.tsx';

interface NewPasswordScreenProps {
  link: Extract<SignInLink, { type: 'passwordRecovery' }>;
  /** Called with what the sign-in screen should say. */
  onDone: (notice: string) => void;
  onRequestLink: () => void;
  onBack: () => void;
}

type Step = 'opening' | 'code' | 'password' | 'dead';

const shortestPassword = 12;

/** Where a reset link leads: the authenticator's code if the account has one, then the new password. */
export function NewPasswordScreen({ link, onDone, onRequestLink, onBack }: NewPasswordScreenProps) {
  const { t } = useTranslation('auth');
  const key = JSON.stringify(link);
  const opened = useLoaded(key, () => authService.preparePasswordRecovery('error' in link ? {} : link));
  const refusal = useFailure(opened);
  const [reached, setReached] = useState<{ key: string; step: Step }>();
  const step = reached?.key === key ? reached.step : firstStep(opened);
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('');
  const [isBusy, setBusy] = useState(false);
  const [errorCode, setErrorCode] = useState<AuthErrorCode | null>(null);
  const [isTooShort, setTooShort] = useState(false);
  useKeptFocus(isBusy);

  // Not with each link: people press the same one again.
  useEffect(() => () => void authService.cancelPasswordRecovery(), []);

  async function attempt<Data>(work: Promise<AuthResult<Data>>, onSuccess: (data: Data) => void) {
    setBusy(true);
    setErrorCode(null);
    const result = await work;
    setBusy(false);
    if (result.ok) return onSuccess(result.data);
    setErrorCode(result.error.code);
    if (result.error.code === 'AUTH_SESSION_EXPIRED') setReached({ key, step: 'dead' });
  }

  function submit(event: SubmitEvent) {
    event.preventDefault();
    if (isBusy) return;
    if (step === 'code')
      return void attempt(authService.verifyRecoveryCode(code), () => setReached({ key, step: 'password' }));
    setTooShort(password.length < shortestPassword);
    if (password.length < shortestPassword) return;
    void attempt(authService.confirmPasswordReset(password), ({ allSessionsEnded, userId }) => {
      accountActivityService.recordActivity({ type: 'password_changed', userId });
      onDone(t(allSessionsEnded ? 'recovery.done' : 'approved.resetSessionsWarning'));
    });
  }

  if (step === 'opening' || step === 'dead') {
    const reason = errorCode ?? refusal?.code ?? null;
    return (
      <LinkOutcomeScreen
        title={t('approved.resetTitle')}
        deadText={t('recovery.linkExpired')}
        errorCode={reason}
        action={
          reason === 'AUTH_NETWORK_ERROR'
            ? { label: t('approved.retry'), onSelect: opened.reload }
            : { label: t('approved.recoveryResend'), onSelect: onRequestLink }
        }
        onBack={onBack}
      />
    );
  }
  const error = isTooShort
    ? t('register.error.passwordTooShort', { count: shortestPassword })
    : errorCode && t(authErrorKey(errorCode));
  return (
    <AuthFrame key={step} label={t('recovery.frameAria')}>
      <AuthCard title={t('approved.resetTitle')} subtitle={step === 'code' && t('login.mfa.note')}>
        <Form className="shell-auth-form" onSubmit={submit}>
          {step === 'code' ? (
            <AuthenticatorCodeField value={code} onChange={setCode} errorCode={errorCode} />
          ) : (
            <>
              <PasswordField
                label={t('field.password')}
                hint={t('approved.passwordTip')}
                autoComplete="new-password"
                value={password}
                onChange={setPassword}
                disabled={isBusy}
                isFirst
              />
              {error && (
                <Notice tone="danger" icon="warning">
                  {error}
                </Notice>
              )}
            </>
          )}
          <Button kind="primary" size="l" type="submit" busy={isBusy} disabled={step === 'code' && code.length < 6}>
            {step === 'code' ? t('login.mfa.verify') : t('approved.resetTitle')}
          </Button>
        </Form>
        <BackToSignIn onBack={onBack} />
      </AuthCard>
    </AuthFrame>
  );
}

function firstStep(opened: Loaded<{ challenge: unknown }>): Step {
  if (opened.state === 'waiting') return 'opening';
  if (opened.state === 'failed') return 'dead';
  return opened.data.challenge ? 'code' : 'password';
}
