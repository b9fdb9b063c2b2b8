import type { Session, User } from '@supabase/supabase-js';
import type { AuthSession, AuthUser } from '#core/backend/authSession.ts';
import { getAuthSessionBindingKey, hasSecondLevel } from '#core/backend/sessionBinding.ts';
import type { SecondFactorChallenge } from '../authService.ts';

const mostInterests = 6;

function toAuthUser(user: User): AuthUser {
  const { display_name, product_web_setup_pending, product_web_interests } = user.user_metadata;
  const interests: unknown[] = Array.isArray(product_web_interests) ? product_web_interests : [];
  return {
    id: user.id,
    email: user.email ?? null,
    displayName: typeof display_name === 'string' ? display_name : null,
    emailVerifiedAt: user.email_confirmed_at ?? null,
    signInMethods: (user.identities ?? []).map(({ provider }) => provider),
    createdAt: user.created_at || null,
    webSetupPending: product_web_setup_pending === true,
    webInterests: interests.filter(interest => typeof interest === 'string').slice(0, mostInterests),
  };
}

/** What the pages see of a session: nothing while its second factor is owed. */
export function toAuthSession(session: Session | null): AuthSession | null {
  if (!session?.user || owesSecondFactor(session)) return null;
  return {
    provider: 'supabase',
    user: toAuthUser(session.user),
    expiresAt: session.expires_at ?? null,
    authSessionKey: getAuthSessionBindingKey(session),
  };
}

const verifiedFactors = ({ factors = [] }: User) => factors.filter(({ status }) => status === 'verified');

export const owesSecondFactor = (session: Session): boolean =>
  verifiedFactors(session.user).length > 0 && !hasSecondLevel(session);

/** Null for an account whose only second factor is none that this application can ask for. */
export function findChallenge({ user }: Session): SecondFactorChallenge | null {
  const authenticator = verifiedFactors(user).find(({ factor_type }) => factor_type === 'totp');
  return authenticator ? { factorId: authenticator.id } : null;
}
