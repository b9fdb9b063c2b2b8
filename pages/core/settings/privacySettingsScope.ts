import type { SupabaseClient } from '@supabase/supabase-js';

/** Whose data an operation works on. Capture it first, and check after each wait that it is still current. */
export interface PrivacyScope {
  readonly owner: string | null;
  /** Grows with every change of the owner. */
  readonly occurrence: number;
  readonly mock: boolean;
}

export interface PrivacyScopeClient {
  client: SupabaseClient;
  owner: string;
  accessToken: string;
}

export declare function setPrivacyScopeOwner(owner: string | null, occurrenceKey?: unknown): void;
export declare function subscribePrivacyScope(listener: () => void): () => void;
export declare function capturePrivacyScope(): PrivacyScope;
export declare function isPrivacyScopeCurrent(scope: PrivacyScope): boolean;

/** The owner's own key for a base key; null without an owner. */
export declare function privacyScopedKey(baseKey: string, scope: PrivacyScope): string | null;
export declare function readPrivacyScoped(baseKey: string, scope: PrivacyScope): unknown;
export declare function writePrivacyScoped(baseKey: string, value: unknown, scope: PrivacyScope): boolean;
/** Counts the writes of this page: compare it to learn whether a value changed during a request. */
export declare function privacyScopedRevision(baseKey: string, scope: PrivacyScope): number;

/** Tasks of one owner run one after another. */
export declare function runInPrivacyScope<T>(scope: PrivacyScope, task: () => Promise<T>): Promise<T>;
/** The client, but only while the scope's owner is the one who is signed in. */
export declare function resolvePrivacyScopeClient(scope: PrivacyScope): Promise<PrivacyScopeClient | null>;
export declare function withPrivacyScopeAuthorization<Query extends { setHeader(name: string, value: string): Query }>(
  query: Query,
  client: PrivacyScopeClient,
): Query;
