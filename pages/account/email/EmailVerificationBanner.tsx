import { useEffect, useEffectEvent, useState } from 'react';
import type { Translator } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openOutside } from '#shell/links/openOutside.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { desktopEmailSecurityUrl, type EmailVerificationStatus, emailVerification } from './emailVerification.ts';
import { followConfirmation } from './followConfirmation.ts';
import './EmailVerificationBanner.css';

const pause = 120_000;

const openEmailPage = () => void openOutside(desktopEmailSecurityUrl);

/** Nobody has to verify their address to go on, so this only reminds. */
export function EmailVerificationBanner() {
  const { userId } = useShell();
  const { t } = useTranslation('navigation');
  const [status, setStatus] = useState<EmailVerificationStatus | null>(null);
  const [isDismissed, setDismissed] = useState(emailVerification.isEmailReminderDismissedForSession);

  const learn = useEffectEvent((found: EmailVerificationStatus) => {
    // What can't be read says nothing new, and most people's address is verified.
    if (found.offline) return setStatus(status && { ...status, offline: true });
    setStatus(found);
    // Whoever saw the reminder is told in any case.
    if (found.isEmailVerified && (status ? !status.isEmailVerified : !found.successSeenAt)) {
      pushToast(t('emailReminder.verified'), 'success');
      void emailVerification.markEmailVerificationSuccessSeen();
    }
    if (emailVerification.shouldSendEmailReminderNotification(found) && remindThroughSystem(t, openEmailPage)) {
      emailVerification.markEmailReminderNotificationSent();
    }
  });
  const isVerified = useEffectEvent(() => status?.isEmailVerified);
  useEffect(() => {
    let hasEnded = false;
    const look = async () => {
      if (isVerified()) return;
      const found = await emailVerification.getEmailVerificationStatus();
      if (!hasEnded) learn(found);
    };
    void look();
    const timer = setInterval(look, pause);
    const leave = followConfirmation(() => void look());
    return () => {
      hasEnded = true;
      clearInterval(timer);
      leave();
    };
  }, []);

  if (!status || status.isEmailVerified || status.reminderDismissedAt || isDismissed) return null;

  async function send() {
    const answer = await emailVerification.resendEmailVerification(userId);
    if (!answer.ok) return pushFailure(answer.error);
    const { alreadyVerified, deliveryState } = answer.data;
    if (alreadyVerified) setDismissed(true);
    const delivery = deliveryState === 'blocked' || deliveryState === 'queued' ? deliveryState : 'requested';
    pushToast(t(`emailReminder.${alreadyVerified ? 'already' : delivery}`));
  }
  function dismiss() {
    setDismissed(true);
    void emailVerification.dismissEmailVerificationReminder();
  }
  return (
    <div role="status" className="shell-banner account-email-reminder">
      <Icon name="at" size={18} filled />
      <p data-tooltip={t('emailReminder.hint')}>
        <strong>{t('emailReminder.title')}</strong> {t('emailReminder.body')}
        {status.offline && ` ${t('emailReminder.offline')}`}
      </p>
      <Button size="s" disabled={status.offline} onClick={send}>
        {t('emailReminder.send')}
      </Button>
      <Button kind="quiet" size="s" onClick={openEmailPage}>
        {t('emailReminder.inbox')}
      </Button>
      <Button kind="quiet" size="s" aria-label={t('emailReminder.laterAria')} onClick={dismiss}>
        {t('emailReminder.later')}
      </Button>
    </div>
  );
}

/** Answers whether that worked. It never asks for the permission to notify. */
function remindThroughSystem(t: Translator<'navigation'>, onClick: () => void): boolean {
  if (globalThis.Notification?.permission !== 'granted') return false;
  try {
    const body = t('emailReminder.noticeBody');
    new Notification(t('emailReminder.noticeTitle'), { body }).addEventListener('click', onClick);
    return true;
  } catch {
    // Some systems offer this and refuse it all the same. The banner is there as well.
    return false;
  }
}
