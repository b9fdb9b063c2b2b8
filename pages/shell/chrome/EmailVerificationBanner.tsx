import { useEffect, useEffectEvent, useState } from 'react';
import type { Translator } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import { externalLinkService } from '../links/externalLinkService.ts';
import { pushFailure } from '../notices/socialError.ts';
import { type EmailVerification, type EmailVerificationStatus, emailVerification } from './emailVerification.ts';
import './EmailVerificationBanner.css';

const pause = 120_000;

export function EmailVerificationBanner() {
  const { use, userId } = useShell();
  const verification = use(emailVerification);
  return verification && userId && <Reminder key={userId} verification={verification} userId={userId} />;
}

/** Nobody has to verify their address to go on, so this only reminds. */
function Reminder({ verification, userId }: { verification: EmailVerification; userId: string }) {
  const { t } = useTranslation('navigation');
  const [status, setStatus] = useState<EmailVerificationStatus | null>(null);
  const [isDismissed, setDismissed] = useState(verification.isEmailReminderDismissedForSession);
  const [isSending, setSending] = useState(false);
  const openEmailPage = () => void externalLinkService.openExternalUrl(verification.desktopEmailSecurityUrl);

  const learn = useEffectEvent((found: EmailVerificationStatus) => {
    setStatus(found);
    if (found.isEmailVerified && !found.successSeenAt && !status?.isEmailVerified) {
      pushToast(t('emailReminder.verified'), 'success');
      void verification.markEmailVerificationSuccessSeen();
    }
    if (verification.shouldSendEmailReminderNotification(found) && remindThroughSystem(t, openEmailPage)) {
      verification.markEmailReminderNotificationSent();
    }
  });
  useEffect(() => {
    const ended = new AbortController();
    const { signal } = ended;
    const look = async () => {
      const found = await verification.getEmailVerificationStatus();
      if (!signal.aborted) learn(found);
    };
    void look();
    const timer = setInterval(look, pause);
    window.addEventListener('focus', look, { signal });
    return () => {
      clearInterval(timer);
      ended.abort();
    };
  }, [verification]);

  if (!status || status.isEmailVerified || status.reminderDismissedAt || isDismissed) return null;

  async function send() {
    setSending(true);
    const answer = await verification.resendEmailVerification(userId);
    setSending(false);
    if (!answer.ok) return pushFailure(answer.error);
    const { alreadyVerified, deliveryState } = answer.data;
    if (alreadyVerified) setDismissed(true);
    const delivery = deliveryState === 'blocked' || deliveryState === 'queued' ? deliveryState : 'requested';
    pushToast(t(`emailReminder.${alreadyVerified ? 'already' : delivery}`));
  }
  function dismiss() {
    setDismissed(true);
    void verification.dismissEmailVerificationReminder();
  }
  return (
    <div role="status" className="shell-banner shell-email-reminder">
      <Icon name="at" size={18} filled />
      <p data-tooltip={t('emailReminder.hint')}>
        <strong>{t('emailReminder.title')}</strong> {t('emailReminder.body')}
        {status.offline && ` ${t('emailReminder.offline')}`}
      </p>
      <Button size="s" busy={isSending} disabled={status.offline} onClick={send}>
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
