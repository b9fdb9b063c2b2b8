import { useEffect, useEffectEvent, useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import { externalLinkService } from '../links/externalLinkService.ts';
import { type EmailVerification, type EmailVerificationStatus, emailVerification } from './emailVerification.ts';
import './EmailVerificationBanner.css';

const pause = 120_000;

export function EmailVerificationBanner() {
  const { use, userId } = useShell();
  const verification = use(emailVerification);
  return verification && userId && <Reminder key={userId} verification={verification} userId={userId} />;
}

/** Nobody has to verify their address to go on, so this only reminds. Its words are Turkish in every language. */
function Reminder({ verification, userId }: { verification: EmailVerification; userId: string }) {
  const [status, setStatus] = useState<EmailVerificationStatus | null>(null);
  const [isDismissed, setDismissed] = useState(verification.isEmailReminderDismissedForSession);
  const [isSending, setSending] = useState(false);
  const openEmailPage = () => void externalLinkService.openExternalUrl(verification.desktopEmailSecurityUrl);

  const learn = useEffectEvent((found: EmailVerificationStatus) => {
    setStatus(found);
    if (found.isEmailVerified && !found.successSeenAt && !status?.isEmailVerified) {
      pushToast(
        'E-posta adresiniz doğrulandı. Corvela hesabınızın e-posta doğrulaması başarıyla tamamlandı.',
        'success',
      );
      void verification.markEmailVerificationSuccessSeen();
    }
    if (verification.shouldSendEmailReminderNotification(found) && remindThroughSystem(openEmailPage)) {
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
    if (!answer.ok) pushToast(answer.message, 'error');
    else if (answer.alreadyVerified) {
      setDismissed(true);
      pushToast('E-posta adresin zaten doğrulanmış.');
    } else
      pushToast(deliveries[answer.deliveryState ?? ''] ?? 'Doğrulama isteği alındı. E-posta teslimi doğrulanmadı.');
  }
  function dismiss() {
    setDismissed(true);
    void verification.dismissEmailVerificationReminder();
  }
  return (
    <div role="status" lang="tr" className="shell-banner shell-email-reminder">
      <Icon name="at" size={18} filled />
      <p data-tooltip="Hesap kurtarma için e-posta doğrulaması önerilir.">
        <strong>E-postanı doğrula</strong> Kurtarma için önerilir — Corvela’u kullanmaya devam edebilirsin.
        {status.offline && ' Durum yenilenemiyor.'}
      </p>
      <Button size="s" busy={isSending} disabled={status.offline} onClick={send}>
        Gönder
      </Button>
      <Button kind="quiet" size="s" onClick={openEmailPage}>
        Gelen kutusu
      </Button>
      <Button kind="quiet" size="s" aria-label="Daha sonra" onClick={dismiss}>
        Sonra
      </Button>
    </div>
  );
}

const deliveries: Record<string, string> = {
  blocked: 'Doğrulama isteği alındı; e-posta gönderimi şu anda engellendi. Daha sonra tekrar deneyin.',
  queued: 'Doğrulama isteği sıraya alındı. E-posta teslimi henüz doğrulanmadı.',
};

/** Answers whether that worked. It never asks for the permission to notify. */
function remindThroughSystem(onClick: () => void): boolean {
  if (globalThis.Notification?.permission !== 'granted') return false;
  try {
    const body = 'Hesap güvenliğiniz için e-posta adresinizi doğrulayın.';
    new Notification('Corvela e-posta doğrulaması', { body }).addEventListener('click', onClick);
    return true;
  } catch {
    // Some systems offer this and refuse it all the same. The banner is there as well.
    return false;
  }
}
