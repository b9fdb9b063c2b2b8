import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { SignInLink } from '#shell/links/deepLink.ts';
import type { AuthErrorCode } from '../../auth/authResult.ts';
import { authService } from '../../auth/authService.ts';
import { LinkOutcomeScreen } from './LinkOutcomeScreen.tsx';

interface EmailVerificationScreenProps {
  link: Extract<SignInLink, { type: 'emailVerification' }>;
  /** The address is confirmed; whoever opened the link is signed in, or owes a code. */
  onDone: () => void;
  onBack: () => void;
}

/** Where a confirmation link leads. */
export function EmailVerificationScreen({ link, onDone, onBack }: EmailVerificationScreenProps) {
  const { t } = useTranslation('auth');
  const [errorCode, setErrorCode] = useState<AuthErrorCode | null>(null);
  const [attempt, setAttempt] = useState(0);
  const finish = useEffectEvent(onDone);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks again
  useEffect(() => {
    setErrorCode(null);
    const type = 'authType' in link ? link.authType : undefined;
    void authService.confirmEmailVerification({ ...link, type }).then(confirmed => {
      if (confirmed.ok) finish();
      else setErrorCode(confirmed.error.code);
    });
  }, [link, attempt]);

  const retry = { label: t('approved.retry'), onSelect: () => setAttempt(attempt + 1) };
  return (
    <LinkOutcomeScreen
      title={t('approved.emailTitle')}
      errorCode={errorCode}
      {...(errorCode === 'AUTH_NETWORK_ERROR' && { action: retry })}
      onBack={onBack}
    />
  );
}
