import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { localPageStorage, sessionPageStorage } from '#core/storage/pageStorage.ts';
import { encodeBase64 } from '#core/values/base64.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isSocialProvider, type SocialProvider } from '../socialProviders.ts';

/** Somebody who went to a provider's page. They have to bring the state back, and it works once. */
export interface OAuthStateRecord {
  readonly state: string;
  readonly provider: SocialProvider;
  readonly purpose: 'sign-in' | 'link';
  /** Milliseconds since the epoch. */
  readonly expiresAt: number;
  /** Finds the verifier of this flow among those that the client keeps. */
  readonly flowId?: string | undefined;
}

const key = 'zuvan.auth.social-callback.v1';
const lifetime = 300_000;
const mostFlows = 6;
const stateForm = /^[\w-]{32,128}$/;

/** For pages whose storage refuses the list. */
let memory: unknown;

/** 32 random bytes as 43 characters. */
export function createState(): string {
  const text = encodeBase64(crypto.getRandomValues(new Uint8Array(32)));
  return text.replaceAll('+', '-').replaceAll('/', '_').replace('=', '');
}

export function keepState(record: Omit<OAuthStateRecord, 'expiresAt'>): void {
  write([...read(), { ...record, expiresAt: Date.now() + lifetime }]);
}

export const findState = (state: string, provider: SocialProvider): OAuthStateRecord | undefined =>
  read().find(record => record.state === state && record.provider === provider);

/** Spends the state, also when it comes back from another provider than it was made for. */
export function consumeState(state: string, provider: SocialProvider): OAuthStateRecord | undefined {
  const record = findState(state, provider);
  write(read().filter(record => record.state !== state));
  return record;
}

const storage = () => (isWebRuntime() ? sessionPageStorage : localPageStorage);

function read(): OAuthStateRecord[] {
  const stored = memory ?? storage().readJson(key);
  return Array.isArray(stored) ? stored.filter(isStateRecord).filter(({ expiresAt }) => expiresAt > Date.now()) : [];
}

function write(records: OAuthStateRecord[]): void {
  const newest = records.slice(-mostFlows);
  memory = storage().writeJson(key, newest) ? undefined : newest;
}

const isStateRecord = (value: unknown): value is OAuthStateRecord =>
  isRecord(value) &&
  typeof value.state === 'string' &&
  stateForm.test(value.state) &&
  isSocialProvider(value.provider) &&
  (value.purpose === 'sign-in' || value.purpose === 'link') &&
  Number.isFinite(value.expiresAt);
