import type { SupabaseClient } from '@supabase/supabase-js';
import { getSupabaseClient } from '../backend/supabaseClient.ts';
import { isDemoDataSource } from '../config/dataSourceService.ts';
import { loggingService } from '../logging/loggingService.ts';
import { createListeners } from '../state/listeners.ts';
import { devicePreferencePersistence } from '../storage/devicePreferencePersistence.ts';
import { localPageStorage } from '../storage/pageStorage.ts';
import { confirmOwner } from './account/confirmOwner.ts';
import { createTaskQueues } from './account/taskQueues.ts';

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

const ownerChanges = createListeners<void>();
const inTurn = createTaskQueues();
/** What this page has written, also where the storage refused it. */
const written = new Map<string, { value: unknown; revision: number }>();
let current: PrivacyScope = { owner: null, occurrence: 0, mock: isDemoDataSource };
let currentOccurrenceKey: unknown;

export function setPrivacyScopeOwner(owner: string | null, occurrenceKey?: unknown): void {
  const isSameSignIn = occurrenceKey === undefined || occurrenceKey === currentOccurrenceKey;
  if (owner === current.owner && isSameSignIn) return;
  current = { ...current, owner, occurrence: current.occurrence + 1 };
  currentOccurrenceKey = occurrenceKey;
  ownerChanges.tell();
}

export const subscribePrivacyScope = (listener: () => void): (() => void) => ownerChanges.add(listener);
export const capturePrivacyScope = (): PrivacyScope => current;
export const isPrivacyScopeCurrent = ({ owner, occurrence, mock }: PrivacyScope): boolean =>
  owner === current.owner && occurrence === current.occurrence && mock === current.mock;

/** The owner's own key for a base key; null without an owner. */
export function privacyScopedKey(baseKey: string, { mock, owner }: PrivacyScope): string | null {
  if (mock) return baseKey;
  return owner === null ? null : `${baseKey}:account:${encodeURIComponent(owner)}`;
}

export function readPrivacyScoped(baseKey: string, scope: PrivacyScope): unknown {
  const key = privacyScopedKey(baseKey, scope);
  if (key === null) return null;
  const kept = written.get(key);
  return kept ? kept.value : (localPageStorage.readJson(key) ?? null);
}

/** Counts the writes of this page: compare it to learn whether a value changed during a request. */
export const privacyScopedRevision = (baseKey: string, scope: PrivacyScope): number =>
  written.get(privacyScopedKey(baseKey, scope) ?? '')?.revision ?? 0;

export function writePrivacyScoped(baseKey: string, value: unknown, scope: PrivacyScope): boolean {
  const key = isPrivacyScopeCurrent(scope) ? privacyScopedKey(baseKey, scope) : null;
  if (key !== null) {
    written.set(key, { value, revision: privacyScopedRevision(baseKey, scope) + 1 });
    if (localPageStorage.writeJson(key, value)) return true;
  }
  devicePreferencePersistence.reportPreferenceWriteFailure(baseKey);
  return false;
}

/** Tasks of one owner run one after another. */
export const runInPrivacyScope = <T>({ mock, owner }: PrivacyScope, task: () => Promise<T>): Promise<T> =>
  inTurn(JSON.stringify([mock, owner]), task);

/** The client, but only while the scope's owner is the one who is signed in. */
export async function resolvePrivacyScopeClient(scope: PrivacyScope): Promise<PrivacyScopeClient | null> {
  const { owner } = scope;
  const client = getSupabaseClient();
  if (scope.mock || owner === null || !client || !isPrivacyScopeCurrent(scope)) return null;
  try {
    const accessToken = await confirmOwner(client, owner);
    return accessToken && isPrivacyScopeCurrent(scope) ? { client, owner, accessToken } : null;
  } catch (error) {
    loggingService.logWarn('Nobody could confirm who is signed in.', { error }, 'privacy');
    return null;
  }
}

export const withPrivacyScopeAuthorization = <Query extends { setHeader(name: string, value: string): Query }>(
  query: Query,
  { accessToken }: PrivacyScopeClient,
): Query => query.setHeader('Authorization', `Bearer ${accessToken}`);
