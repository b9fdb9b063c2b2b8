/*
 * Keeps the request that the confirmation panel shows. `begin` starts it, `end` drops it, and
 * `resend` works only on the address it was called for.
 */
import { useState } from 'react';
import { authService } from '../../auth/authService.ts';
import type { EmailConfirmation } from './EmailConfirmationPanel.tsx';

type Request = Pick<EmailConfirmation, 'email' | 'busy' | 'resent' | 'errorCode'>;

/** The address that was registered last and still has to be confirmed. */
export function useEmailConfirmation() {
  const [request, setRequest] = useState<Request | null>(null);

  async function resend(email: string) {
    // An answer may arrive after `end` or after `begin` with another address; comparing with the
    // current state drops it then.
    const change = (changes: Partial<Request>) =>
      setRequest(current => (current?.email === email ? { ...current, ...changes } : current));
    // Clears the last outcome, so that an old notice doesn't stand beside the running request.
    change({ busy: true, resent: false, errorCode: null });
    const result = await authService.requestEmailVerification(email);
    change({ busy: false, resent: result.ok, errorCode: result.ok ? null : result.error.code });
  }

  return {
    confirmation: request && { ...request, onResend: () => void resend(request.email) },
    begin: (email: string) => setRequest({ email, busy: false, resent: false, errorCode: null }),
    end: () => setRequest(null),
  };
}
