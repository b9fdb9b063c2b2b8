import type { EmailOtpType, SupabaseClient, User } from '@supabase/supabase-js';
import { refuse } from '../authErrorMap.ts';
import type { AuthFailure, AuthResult } from '../authResult.ts';
import type { MailLinkToken } from '../authService.ts';
import { classifySessionError } from '../session/classifyAuthError.ts';

const tokenForm = /^[\w.~-]{8,1024}$/;

/** What a link is called when it doesn't work. */
export type MailLinkKind = 'password reset' | 'email verification';

export const tokenOf = ({ tokenHash, code = '' }: MailLinkToken): string => tokenHash ?? code;

export const checkMailLink = (link: MailLinkToken, kind: MailLinkKind): AuthFailure | null =>
  tokenForm.test(tokenOf(link)) ? null : refuse('AUTH_INVALID_INPUT', `This ${kind} link is invalid or expired.`);

/** A link works once, and people double-click: whoever comes while it is being opened gets the same answer. */
export function openOnce<Link extends MailLinkToken, Answer>(open: (link: Link) => Promise<Answer>) {
  const opening = new Map<string, Promise<Answer>>();
  return (link: Link): Promise<Answer> => {
    const token = tokenOf(link);
    const answer = opening.get(token) ?? open(link).finally(() => opening.delete(token));
    opening.set(token, answer);
    return answer;
  };
}

/** Opens the session that a link from a mail stands for. That works once. */
export async function openMailLink(
  { auth }: SupabaseClient,
  { tokenHash, code = '' }: MailLinkToken,
  type: EmailOtpType,
  kind: MailLinkKind,
): Promise<AuthResult<User>> {
  const { data, error } = tokenHash
    ? await auth.verifyOtp({ token_hash: tokenHash, type })
    : await auth.exchangeCodeForSession(code);
  if (data.user) return { ok: true, data: data.user };
  // An address can take two links to change, one to the old and one to the new. The first opens nothing.
  if (!error) return refuse('AUTH_OTHER_LINK_OWED');
  // The link is still good: nobody has seen it.
  const refusal = classifySessionError(error);
  if (refusal.error.code === 'AUTH_NETWORK_ERROR' || refusal.error.code === 'AUTH_RATE_LIMITED') return refusal;
  return refuse('AUTH_SESSION_EXPIRED', `This ${kind} link is invalid or expired. Request a new one.`);
}
