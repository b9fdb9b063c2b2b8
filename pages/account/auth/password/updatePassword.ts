import type { SupabaseClient } from '@supabase/supabase-js';
import { findAuthErrorCode, refuse } from '../authErrorMap.ts';
import type { AuthFailure } from '../authResult.ts';
import { classifyAuthError } from '../session/classifyAuthError.ts';

const shortest = 12;

export const checkNewPassword = (password: string): AuthFailure | null =>
  password.length < shortest
    ? refuse('AUTH_INVALID_INPUT', `New password must be at least ${shortest} characters.`)
    : null;

/** Ends the account's other sessions too: the backend does that. */
export async function updatePassword({ auth }: SupabaseClient, password: string): Promise<AuthFailure | null> {
  const { error } = await auth.updateUser({ password });
  if (!error) return null;
  const code = findAuthErrorCode(error);
  return code ? refuse(code) : classifyAuthError(error);
}
