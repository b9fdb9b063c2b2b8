import { fireEvent, screen, waitFor } from '@testing-library/react';
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { provide } from '../kernel/service.ts';
import { renderInShell } from '../start/renderInShell.tsx';
import { EmailVerificationBanner } from './EmailVerificationBanner.tsx';
import { type EmailVerification, type EmailVerificationStatus, emailVerification } from './emailVerification.ts';

const pushToast = vi.spyOn(toasts, 'pushToast');
afterAll(() => vi.restoreAllMocks());
afterEach(() => {
  pushToast.mockClear();
  vi.unstubAllGlobals();
});

const pending: EmailVerificationStatus = { isEmailVerified: false, successSeenAt: null, reminderDismissedAt: null };

function open(first: EmailVerificationStatus, changes: Partial<EmailVerification> = {}) {
  let status = first;
  const verification: EmailVerification = {
    getEmailVerificationStatus: async () => status,
    resendEmailVerification: async () => ({ ok: true, data: { deliveryState: 'queued' } }),
    dismissEmailVerificationReminder: vi.fn(async () => {}),
    isEmailReminderDismissedForSession: () => false,
    markEmailVerificationSuccessSeen: vi.fn(async () => {}),
    shouldSendEmailReminderNotification: () => false,
    markEmailReminderNotificationSent: vi.fn(),
    desktopEmailSecurityUrl: '',
    ...changes,
  };
  renderInShell(
    <EmailVerificationBanner />,
    [{ name: 'mail', provides: [provide(emailVerification, verification)] }],
    'linus',
  );
  return {
    verification,
    become(next: EmailVerificationStatus) {
      status = next;
      dispatchEvent(new Event('focus'));
    },
  };
}

test('reminds until the address is verified, and is glad about that once', async () => {
  const { verification, become } = open(pending);
  fireEvent.click(await screen.findByRole('button', { name: 'Send' }));
  await waitFor(() => expect(pushToast).toHaveBeenCalledWith(expect.stringContaining('in the queue')));
  become({ ...pending, offline: true });
  await screen.findByText(/can’t be refreshed/);
  expect(screen.getByRole('button', { name: 'Send' })).toHaveProperty('disabled', true);
  become({ ...pending, isEmailVerified: true });
  await waitFor(() => expect(verification.markEmailVerificationSuccessSeen).toHaveBeenCalledOnce());
  expect(screen.queryByRole('status')).toBeNull();
  expect(pushToast).toHaveBeenLastCalledWith(expect.stringContaining('is verified'), 'success');
});

test('can wait until later', async () => {
  const { verification } = open(pending);
  fireEvent.click(await screen.findByRole('button', { name: 'Remind me later' }));
  expect(screen.queryByRole('status')).toBeNull();
  expect(verification.dismissEmailVerificationReminder).toHaveBeenCalledOnce();
});

test.each(['granted', 'denied'])('with the permission "%s" to notify', async permission => {
  const notify = vi.fn();
  class Notification extends EventTarget {
    static permission = permission;
    constructor(title: string) {
      super();
      notify(title);
    }
  }
  vi.stubGlobal('Notification', Notification);
  const { verification } = open(pending, { shouldSendEmailReminderNotification: () => true });
  await screen.findByRole('status');
  const times = permission === 'granted' ? 1 : 0;
  expect(notify).toHaveBeenCalledTimes(times);
  expect(verification.markEmailReminderNotificationSent).toHaveBeenCalledTimes(times);
});
