import { afterEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { users } from '#local/backend/core/accountTables.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createEmailVerification } from './emailVerification.ts';

const world = openSmallWorld();
const { ada, ben } = smallPeople;
afterEach(() => {
  vi.unstubAllGlobals();
});

test('a mail goes out once a minute, in one’s own name, and only while it is needed', async () => {
  const { resendEmailVerification: resend, ...verification } = createEmailVerification(sampleBackend(world.ada));
  expect(await resend(ada.id)).toMatchObject({ data: { alreadyVerified: true } });
  world.db(users).update({ id: ada.id }, { email_confirmed_at: null });
  expect(await resend(ben.id)).toMatchObject({ error: { code: 'AUTH_REQUIRED' } });
  expect(await resend(ada.id)).toMatchObject({ data: { deliveryState: 'accepted' } });
  expect(await resend(ada.id)).toMatchObject({ error: { code: 'RATE_LIMITED' } });
  const mend = world.trouble.refuse('get-email-verification-status', 500);
  expect(await verification.getEmailVerificationStatus()).toMatchObject({ isEmailVerified: false });
  const mendAll = world.trouble.refuse('rpc/get_my_email_verification_status', 500);
  expect(await verification.getEmailVerificationStatus()).toMatchObject({ offline: true });
  mend();
  mendAll();
});

test.each([
  [Number.NaN, true],
  [72, true],
  [71, false],
])('the system reminds again %i hours later: %s', (hours, isDue) => {
  const last = Date.now() - hours * 3_600_000;
  stubLocalStorage().items.set('zuvan.softEmail.nativeNotifyAt', String(last));
  const { shouldSendEmailReminderNotification } = createEmailVerification(sampleBackend(world.ada));
  const pending = { isEmailVerified: false, successSeenAt: null, reminderDismissedAt: null };
  expect(shouldSendEmailReminderNotification(pending)).toBe(isDue);
});
