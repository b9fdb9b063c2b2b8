import type { SupabaseClient } from '@supabase/supabase-js';
import type { AuthSessionBindingKey } from '#core/backend/sessionBinding.ts';

/** A device on which somebody is signed in to the account. */
export interface AuthSessionEntry {
  readonly sessionId: string;
  /** This window's own. */
  readonly current: boolean;
  readonly platform: 'web' | 'desktop';
  readonly device: string;
  readonly browser: string;
  readonly lastSeenAt: string;
}

export type RevocationResult = { readonly revokedCount: number } | { readonly unavailable: true };
export type PasswordStatus = 'verified' | 'passwordRequired' | 'unavailable';

/** Answers only for the sign-in it was made for: after another one, everything is unavailable. */
export interface AuthSessionsClient {
  list(): Promise<AuthSessionEntry[] | null>;
  revokeOne(sessionId: string): Promise<RevocationResult>;
  revokeOthers(): Promise<RevocationResult>;
  /** Whether the password was given so recently that it needn't be asked for again. */
  passwordStatus(): Promise<PasswordStatus>;
}

export declare function createAuthSessionsClient(
  client: SupabaseClient,
  expected: AuthSessionBindingKey,
  isCurrent: () => boolean,
): AuthSessionsClient;
