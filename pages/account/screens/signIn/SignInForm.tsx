import { type SubmitEvent, useId, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { authErrorKey } from '../../auth/authErrorMap.ts';
import { accountScreens } from '../accountScreens.ts';
import { PasswordField } from '../fields/PasswordField.tsx';
import { useKeptFocus } from '../fields/useKeptFocus.ts';
import type { LoginScreenProps } from './LoginScreen.tsx';
import { PublicLinks } from './PublicLinks.tsx';
import { SocialSignInOptions } from './SocialSignInOptions.tsx';
import { useOnline } from './useOnline.ts';
import './SignInForm.css';

interface SignInFormProps extends LoginScreenProps {
  onLinkedElsewhere: () => void;
  onSupport: () => void;
}

export function SignInForm({
  loading,
  errorCode,
  notice,
  emailConfirmation,
  draft: { identifier, password, remember, isReturning },
  onChange,
  onSubmit,
  onCreateAccount,
  onForgotPassword,
  onRetry,
  onLinkedElsewhere,
  onSupport,
}: SignInFormProps) {
  const { t } = useTranslation('auth');
  const isOnline = useOnline();
  const errorId = useId();
  const [hasRetried, setRetried] = useState(false);
  const isLocked = loading || !isOnline;
  const isRefused = errorCode === 'AUTH_INVALID_CREDENTIALS';
  const isOffline = !isOnline || (errorCode === 'AUTH_NETWORK_ERROR' && !hasRetried);
  const error = errorCode && (!isOffline || isRefused) ? t(authErrorKey(errorCode)) : null;
  useKeptFocus(isLocked);

  function submit(event: SubmitEvent) {
    event.preventDefault();
    if (isLocked) return;
    setRetried(false);
    onSubmit();
  }

  return (
    <AuthFrame name={isOffline || isRefused ? 'offline' : 'signIn'} label={t('login.frameAria')} hasHero>
      <AuthCard title={t(isReturning ? 'login.title' : 'login.titleNew')} subtitle={t('login.subtitle')}>
        {isOffline && (
          <Notice
            tone="warning"
            icon="wifiOff"
            action={{
              label: t('approved.retry'),
              onSelect() {
                setRetried(true);
                onRetry();
              },
            }}
          >
            {t('approved.offline')}
          </Notice>
        )}
        {emailConfirmation && <Lazy load={accountScreens.emailConfirmation} props={emailConfirmation} />}
        <Form className="shell-auth-form" onSubmit={submit}>
          <Field label={t('field.identifier')} disabled={isLocked} invalid={isRefused}>
            <TextInput
              size="l"
              value={identifier}
              onChange={value => onChange({ identifier: value })}
              autoComplete="username"
              autoCapitalize="none"
              spellCheck={false}
              required
              disabled={isLocked}
              data-auth-identifier
              data-first-focus={!identifier || undefined}
              {...(isRefused && { 'aria-describedby': errorId })}
            />
          </Field>
          <PasswordField
            label={t('field.password')}
            placeholder={t('field.password.placeholder')}
            autoComplete="current-password"
            value={password}
            onChange={value => onChange({ password: value })}
            disabled={isLocked}
            invalid={isRefused}
            errorId={isRefused ? errorId : undefined}
            isFirst={identifier !== ''}
          />
          <div id={errorId} className="account-form-news">
            {error && (
              <Notice tone="danger" icon="warning">
                {error}
              </Notice>
            )}
            {!error && !emailConfirmation && notice && (
              <Notice tone="success" icon="checkCircle">
                {notice}
              </Notice>
            )}
          </div>
          <div className="account-sign-in-options">
            <Checkbox
              checked={remember}
              onChange={checked => onChange({ remember: checked })}
              label={t('login.rememberMe')}
              disabled={isLocked}
            />
            <button type="button" className="shell-auth-link" disabled={isLocked} onClick={onForgotPassword}>
              {t('login.forgotPassword')}
            </button>
          </div>
          <Button kind="primary" size="l" type="submit" busy={loading} disabled={!isOnline}>
            {loading ? t('login.submitting') : t('login.submit')}
          </Button>
        </Form>
        <SocialSignInOptions disabled={isLocked} onLinkedElsewhere={onLinkedElsewhere} />
        <footer className="shell-auth-card-foot">
          {isReturning ? (
            <p>
              {t('login.noAccount')}{' '}
              <button type="button" className="shell-auth-link" disabled={isLocked} onClick={onCreateAccount}>
                {t('login.createAccount')}
              </button>
            </p>
          ) : (
            <>
              <p>{t('login.noAccount')}</p>
              <Button kind="soft" size="l" disabled={isLocked} onClick={onCreateAccount}>
                {t('login.createAccount')}
              </Button>
            </>
          )}
          <PublicLinks onSupport={onSupport} />
        </footer>
      </AuthCard>
    </AuthFrame>
  );
}
