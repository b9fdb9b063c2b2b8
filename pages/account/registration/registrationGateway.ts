import { AuthApiError, type AuthError, AuthRetryableFetchError, type SupabaseClient } from '@supabase/supabase-js';
import { callFunction } from '#core/backend/callFunction.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { getRegistrationDeviceId } from './device/registrationDeviceId.ts';
import type { RegistrationIdentity } from './registrationRules.ts';

export interface RegistrationCountry {
  readonly code: string;
  readonly minimumAge: 15 | 16 | 18;
}

export type HandleAvailability = 'AVAILABLE' | 'UNAVAILABLE' | 'UNKNOWN';

type Reply = { data: Readonly<Record<string, unknown>>; code: null } | { data: null; code: string };

const notConfigured = 'NOT_CONFIGURED';
/** The gateway was never reached. */
const unreachable = 'UNREACHABLE';

/** Empty when the list can't be had. */
export async function listRegistrationCountries(client = getSupabaseClient()): Promise<RegistrationCountry[]> {
  const { data } = await callGateway(client, { action: 'countries' });
  return Array.isArray(data?.countries) ? data.countries.filter(isCountry) : [];
}

const isCountry = (value: unknown): value is RegistrationCountry =>
  isRecord(value) &&
  typeof value.code === 'string' &&
  /^[A-Z]{2}$/.test(value.code) &&
  [15, 16, 18].includes(value.minimumAge as number);

export async function checkHandleAvailability(
  handle: string,
  client = getSupabaseClient(),
): Promise<HandleAvailability> {
  const { data } = await callGateway(client, { action: 'handle', username: handle });
  if (typeof data?.available !== 'boolean') return 'UNKNOWN';
  return data.available ? 'AVAILABLE' : 'UNAVAILABLE';
}

/** Opens a session in the client. */
export async function loginWithIdentifier(
  client: SupabaseClient,
  identifier: string,
  password: string,
): Promise<{ error: AuthError | null }> {
  const { data, code } = await callGateway(client, { action: 'login', identifier, password });
  const { access_token, refresh_token } = data ?? {};
  if (typeof access_token === 'string' && typeof refresh_token === 'string') {
    return client.auth.setSession({ access_token, refresh_token });
  }
  return { error: describeRefusal(code) };
}

function describeRefusal(code: string | null): AuthError {
  switch (code) {
    case unreachable:
      return new AuthRetryableFetchError('Authentication could not be reached.', 0);
    case 'RATE_LIMITED':
      return new AuthApiError('Too many requests.', 429, 'over_request_rate_limit');
    case 'ACCOUNT_RESTRICTED':
      return new AuthApiError('User is banned.', 403, 'user_banned');
    case notConfigured:
    case 'INTERNAL_ERROR':
    // Held back by this page while it finds out whether the server understands it.
    case 'SCHEMA_COMPATIBILITY_BLOCKED':
      return new AuthApiError('Authentication unavailable.', 503, 'unexpected_failure');
    default:
      return new AuthApiError('Invalid login credentials.', 401, 'invalid_credentials');
  }
}

/** Nobody signs up without a ticket, and each works once. */
export async function prepareRegistrationTicket(
  client: SupabaseClient,
  email: string,
  identity: RegistrationIdentity,
  terms: string,
  privacy: string,
): Promise<{ ticket: string } | { code: string }> {
  const { data, code } = await callGateway(client, {
    action: 'prepare',
    email,
    ...identity,
    terms,
    privacy,
    deviceId: getRegistrationDeviceId(),
  });
  const ticket = data?.ticket;
  return typeof ticket === 'string' && /^[\da-f]{64}$/.test(ticket) ? { ticket } : { code: code ?? notConfigured };
}

async function callGateway(client: SupabaseClient | null, body: Record<string, unknown>): Promise<Reply> {
  if (!client) return { data: null, code: notConfigured };
  const { reply, error } = await callFunction(client, 'registration-gateway', body);
  if (error && !error.status) return { data: null, code: unreachable };
  // Some networks answer with a page of their own before they let people in.
  if (!error && Object.keys(reply).length) return { data: reply, code: null };
  const { code } = reply;
  return { data: null, code: typeof code === 'string' && /^[A-Z_]{3,64}$/.test(code) ? code : notConfigured };
}
