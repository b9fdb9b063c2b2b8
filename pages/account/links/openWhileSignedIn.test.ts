import { afterAll, expect, test, vi } from 'vitest';
import type { AuthSession } from '#core/backend/authSession.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { refuse } from '../auth/authErrorMap.ts';
import { authService } from '../auth/authService.ts';
import { currentAccount } from '../session/currentAccount.ts';
import { openWhileSignedIn } from './openWhileSignedIn.ts';

afterAll(() => vi.restoreAllMocks());

test.each([
  ['signup', 'AUTH_SESSION_EXPIRED', 'Email address verified.'],
  ['email_change', 'AUTH_SESSION_EXPIRED', 'This email verification link is invalid or expired. Request a new one.'],
  ['signup', 'AUTH_NETWORK_ERROR', 'We could not reach authentication. Check your connection and try again.'],
] as const)('somebody whose address is confirmed presses a link for %s again: %s', async (authType, code, text) => {
  const session = { user: { id: 'ada', emailVerifiedAt: '2026-01-01' } } as AuthSession;
  vi.spyOn(currentAccount, 'getSnapshot').mockReturnValue({ status: 'signedIn', session });
  vi.spyOn(authService, 'confirmEmailVerification').mockResolvedValue(refuse(code));
  const toast = vi.spyOn(toasts, 'pushToast').mockReset();
  const open = vi.fn();
  await openWhileSignedIn({ type: 'emailVerification', tokenHash: 'abcdefgh', authType }, { open } as never);
  expect(toast.mock.calls[0]?.[0] ?? open.mock.calls[0]?.[1].text).toBe(text);
});
