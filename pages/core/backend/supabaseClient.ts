import type { SupabaseClient } from '@supabase/supabase-js';

export interface BackendAvailability {
  /** The hosted backend is the selected data source. */
  enabled: boolean;
  configured: boolean;
  /** Why the backend can't be used; absent when it can. */
  reason?: string;
}

/**
 * The page's one client, the same object for the page's life; null while the backend can't be used.
 * Never wait for a client call inside an `onAuthStateChange` listener: sign-in holds the lock that the call needs.
 */
export declare function getSupabaseClient(): SupabaseClient | null;

export declare function getBackendAvailability(): BackendAvailability;

/** For fixtures and tests: every later `getSupabaseClient` answers this client. */
export declare function setBackendClientOverride(client: SupabaseClient): void;
