import type { ServiceResult } from '#core/values/serviceResult.ts';
import { service } from '../kernel/service.ts';

export interface EmailVerificationStatus {
  readonly isEmailVerified: boolean;
  readonly successSeenAt: string | null;
  readonly reminderDismissedAt: string | null;
  /** It could not be read. */
  readonly offline?: boolean;
}

export interface EmailVerification {
  getEmailVerificationStatus(): Promise<EmailVerificationStatus>;
  resendEmailVerification(
    userId: string,
  ): Promise<ServiceResult<{ readonly alreadyVerified?: boolean; readonly deliveryState?: string }>>;
  dismissEmailVerificationReminder(): Promise<unknown>;
  isEmailReminderDismissedForSession(): boolean;
  markEmailVerificationSuccessSeen(): Promise<unknown>;
  /** Once in three days the system may remind as well. */
  shouldSendEmailReminderNotification(status: EmailVerificationStatus): boolean;
  markEmailReminderNotificationSent(): void;
  /** The account site's page for the address. */
  readonly desktopEmailSecurityUrl: string;
}

/** Provided by whoever looks after the account's address. */
export const emailVerification = service<EmailVerification | null>('emailVerification', null);
