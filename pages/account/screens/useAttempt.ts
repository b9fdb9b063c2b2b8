import { useState } from 'react';
import type { AuthErrorCode, AuthResult } from '../auth/authResult.ts';

interface AttemptState {
  readonly isRunning: boolean;
  readonly errorCode: AuthErrorCode | null;
}

const untried: AttemptState = { isRunning: false, errorCode: null };

/** What a form shows of its last submission. */
export function useAttempt() {
  const [state, setState] = useState(untried);
  return {
    ...state,
    async run<Data>(work: () => Promise<AuthResult<Data>>): Promise<AuthResult<Data>> {
      setState({ isRunning: true, errorCode: null });
      const result = await work();
      setState({ isRunning: false, errorCode: result.ok ? null : result.error.code });
      return result;
    },
    forget: () => setState(untried),
  };
}
