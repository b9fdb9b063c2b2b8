/*
 * Shows that an address waits for its confirmation and offers to send the mail again. The panel
 * keeps no state: what it shows comes from its props, and each button only calls the handler it
 * was given. While `busy` is set its buttons are disabled, so no second request starts from here.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { StateMark } from '#ui/notices/StateMark.tsx';
import { authErrorKey } from '../../auth/authErrorMap.ts';
import type { AuthErrorCode } from '../../auth/authResult.ts';
import './EmailConfirmationPanel.css';

/** An address that has to be confirmed before anybody can sign in with it. */
export interface EmailConfirmation {
  /**
   * `useEmailConfirmation` also matches answers to their request by this value.
   */
  readonly email: string;
  /** Another mail is being asked for. */
  readonly busy: boolean;
  /**
   * True once a new mail was accepted; `useEmailConfirmation` never sets it together with an
   * `errorCode`.
   */
  readonly resent: boolean;
  /** How that ended. */
  readonly errorCode: AuthErrorCode | null;
  readonly onResend: () => void;
  /**
   * This and the next handler are optional: without one its button is not rendered.
   */
  readonly onSignIn?: () => void;
  readonly onUseDifferentEmail?: () => void;
}

export function EmailConfirmationPanel({
  email,
  busy,
  resent,
  errorCode,
  onResend,
  onSignIn,
  onUseDifferentEmail,
}: EmailConfirmation) {
  const { t } = useTranslation('auth');
  // The address is set left to right in a `bdi`, so that it keeps its order within right-to-left
  // text. The outcome notices stand outside the status region, which holds only the standing
  // explanation.
  return (
    <section className="account-confirmation" aria-label={t('confirmation.title')}>
      <div role="status">
        <StateMark icon="mail" />
        <h2 tabIndex={-1}>{t('confirmation.title')}</h2>
        <p>{t('confirmation.body')}</p>
        <p>
          <bdi dir="ltr">{email}</bdi>
        </p>
        <p>{t('confirmation.wait')}</p>
        <small>{t('confirmation.next')}</small>
      </div>
      {errorCode && (
        <Notice tone="danger" icon="warning">
          {t(authErrorKey(errorCode))}
        </Notice>
      )}
      {resent && (
        <Notice tone="success" icon="checkCircle">
          {t('confirmation.sent')}
        </Notice>
      )}
      <footer>
        {onSignIn && (
          <Button kind="primary" size="l" disabled={busy} onClick={onSignIn}>
            {t('confirmation.signIn')}
          </Button>
        )}
        <button type="button" className="shell-auth-link" disabled={busy} onClick={onResend}>
          {busy ? t('confirmation.resending') : t('confirmation.resend')}
        </button>
        {onUseDifferentEmail && (
          <button type="button" className="shell-auth-link" disabled={busy} onClick={onUseDifferentEmail}>
            {t('confirmation.differentEmail')}
          </button>
        )}
      </footer>
    </section>
  );
}
