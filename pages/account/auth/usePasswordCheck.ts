import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { authErrorKey } from './authErrorMap.ts';
import { authService } from './authService.ts';

export interface PasswordCheck {
  password: string;
  setPassword(password: string): void;
  /** Why it didn't pass, in words; empty as long as nobody tried. */
  refusal: string;
  /** Whether it really is their password. */
  check(): Promise<boolean>;
}

/** Asks somebody who is signed in for their password again, before something that only they may do. */
export function usePasswordCheck(wrongPassword: string): PasswordCheck {
  const { t } = useTranslation('auth');
  const { t: tAccount } = useTranslation('account');
  const [password, setPassword] = useState('');
  /** Whoever has typed another one while it was checked must not take that for the wrong one. */
  const [refused, setRefused] = useState({ password, text: '' });

  async function check() {
    const setRefusal = (text: string) => setRefused({ password, text });
    setRefusal('');
    const answer = await authService.reauthenticateCurrentUser(password);
    if (answer.ok) return true;
    if (answer.error.code === 'AUTH_INVALID_CREDENTIALS') setRefusal(wrongPassword);
    // Nobody could be asked. Whose session has really ended no longer sees the question.
    else if (answer.error.code === 'AUTH_SESSION_EXPIRED') setRefusal(tAccount('sessions.passwordUnavailable'));
    else setRefusal(t(authErrorKey(answer.error.code)));
    return false;
  }
  return { password, setPassword, refusal: refused.password === password ? refused.text : '', check };
}
