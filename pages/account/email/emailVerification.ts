import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { readAccessToken } from '#core/backend/readAccessToken.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { localPageStorage, sessionPageStorage } from '#core/storage/pageStorage.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { accountCenterLinks } from '#shell/links/accountCenterLinks.ts';

export interface EmailVerificationStatus {
  readonly isEmailVerified: boolean;
  /** When the person learned that it is. */
  readonly successSeenAt: string | null;
  readonly reminderDismissedAt: string | null;
  /** It could not be read. */
  readonly offline?: boolean;
}

/** Nothing more is known of a mail than that the backend took the request; `blocked` and `queued` say why it may be late. */
export interface VerificationMail {
  readonly alreadyVerified?: boolean;
  readonly deliveryState?: string;
}

interface StatusReply {
  is_email_verified?: unknown;
  isEmailVerified?: unknown;
  success_seen_at?: string | null;
  successSeenAt?: string | null;
  reminder_dismissed_at?: string | null;
  reminderDismissedAt?: string | null;
}

const dismissedKey = 'zuvan.softEmail.reminderDismissedSession';
const notifiedKey = 'zuvan.softEmail.nativeNotifyAt';
const threeDays = 259_200_000;

const unknown: EmailVerificationStatus = {
  isEmailVerified: false,
  successSeenAt: null,
  reminderDismissedAt: null,
  offline: true,
};
const refusals = {
  read: failure('EMAIL_STATUS_UNAVAILABLE', 'The email verification status could not be read.'),
  session: failure('AUTH_REQUIRED', 'Not signed in.'),
  unreachable: failure('NETWORK', 'Doğrulama hizmetine şu anda ulaşılamıyor. Lütfen daha sonra tekrar deneyin.'),
  tooSoon: failure('RATE_LIMITED', 'Yeni doğrulama e-postası istemeden önce lütfen bir süre bekleyin.'),
  send: failure('EMAIL_VERIFICATION_FAILED', 'Could not send verification email.'),
};

/** Whether the account's address is confirmed, and how people get there. */
export function createEmailVerification({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const isEmailReminderDismissedForSession = () => sessionPageStorage.read(dismissedKey) === '1';

  async function getEmailVerificationStatus(): Promise<EmailVerificationStatus> {
    const client = getClient();
    if (!client) return unknown;
    // Without the token the answer may be some seconds old, and people come straight from their mailbox.
    const { user } = (await client.auth.getUser(await readAccessToken(client))).data;
    const successSeenAt = user?.email_confirmed_at;
    if (successSeenAt) return { isEmailVerified: true, successSeenAt, reminderDismissedAt: null };
    const told = await ask(
      getClient,
      client => client.functions.invoke('get-email-verification-status', { method: 'GET' }),
      refusals.read,
      readStatus,
    );
    if (told.ok) return told.data;
    const stored = await ask(
      getClient,
      client => client.rpc('get_my_email_verification_status'),
      refusals.read,
      readStatus,
    );
    return stored.ok ? stored.data : unknown;
  }

  /** Nobody waits for what these answer: the next status tells. */
  const note = async (procedure: string) => void (await getClient()?.rpc(procedure));

  return {
    getEmailVerificationStatus,
    isEmailReminderDismissedForSession,

    /** Asks for another mail, in nobody else's name. */
    async resendEmailVerification(userId: string): Promise<ServiceResult<VerificationMail>> {
      const findToken = (client: SupabaseClient | null) => client && readAccessToken(client, userId);
      if (!(await findToken(getClient()))) return refusals.session;
      const { isEmailVerified, offline } = await getEmailVerificationStatus();
      if (offline) return refusals.unreachable;
      if (isEmailVerified) return { ok: true, data: { alreadyVerified: true } };
      const token = await findToken(getClient());
      if (!token) return refusals.session;
      const headers = { Authorization: `Bearer ${token}` };
      const sent = await ask(
        getClient,
        client => client.functions.invoke('resend-email-verification', { body: {}, headers }),
        refusals.send,
        (reply: { code?: string; deliveryState?: string } | null) => reply ?? {},
      );
      return sent.ok && sent.data.code === refusals.tooSoon.error.code ? refusals.tooSoon : sent;
    },

    async dismissEmailVerificationReminder(): Promise<void> {
      sessionPageStorage.write(dismissedKey, '1');
      await note('dismiss_email_verification_reminder');
    },
    markEmailVerificationSuccessSeen: () => note('mark_email_verification_success_seen'),

    /** Once in three days the system may remind as well. */
    shouldSendEmailReminderNotification({ isEmailVerified, offline }: EmailVerificationStatus): boolean {
      if (isEmailVerified || offline || isEmailReminderDismissedForSession()) return false;
      const last = Number(localPageStorage.read(notifiedKey) ?? Number.NaN);
      return !Number.isFinite(last) || Date.now() - last >= threeDays;
    },
    markEmailReminderNotificationSent: () => void localPageStorage.write(notifiedKey, String(Date.now())),
  };
}

/** The function and the procedure say the same in two ways of writing. */
const readStatus = (reply: StatusReply | null): EmailVerificationStatus => ({
  isEmailVerified: Boolean(reply?.isEmailVerified ?? reply?.is_email_verified),
  successSeenAt: reply?.successSeenAt ?? reply?.success_seen_at ?? null,
  reminderDismissedAt: reply?.reminderDismissedAt ?? reply?.reminder_dismissed_at ?? null,
});

export const emailVerification = createEmailVerification(serviceBackend);

/** The account site's page for the address. */
export const desktopEmailSecurityUrl = `${accountCenterLinks.origin}/account/security/email?source=desktop`;
