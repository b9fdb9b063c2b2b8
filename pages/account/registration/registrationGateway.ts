import { AuthApiError, type AuthError, AuthRetryableFetchError, type SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { getRegistrationDeviceId } from './device/registrationDeviceId.ts';
import type { RegistrationIdentity } from './registrationRules.ts';

export interface RegistrationCountry {
  readonly code: string;
  readonly minimumAge: 15 | 16 | 18;
}

export type HandleAvailability = 'AVAILABLE' | 'UNAVAILABLE' | 'UNKNOWN';

/** The name that the last ticket holds for the person at this page. Others are told that it is taken. */
let heldHandle: string | null = null;

const failed = failure('NOT_CONFIGURED', 'The registration service gave no answer that can be used.');

/** Some networks answer with a page of their own before they let people in: that is no record. */
const invokeRegistrationGateway = <Data>(
  client: SupabaseClient | null,
  body: object,
  read: (reply: Readonly<Record<string, unknown>>) => Data | undefined,
): Promise<ServiceResult<Data>> =>
  ask(
    () => client,
    async ({ functions }) => {
      const answer = await functions.invoke<unknown>('registration-gateway', { body });
      // Whatever a server in trouble calls that, it has refused nothing.
      const isBroken = answer.error?.context instanceof Response && answer.error.context.status >= 500;
      return isBroken ? { data: null, error: new Error('INTERNAL_ERROR') } : answer;
    },
    failed,
    reply => (isRecord(reply) ? read(reply) : undefined),
  );

export const listRegistrationCountries = (
  client = getSupabaseClient(),
): Promise<ServiceResult<readonly RegistrationCountry[]>> =>
  invokeRegistrationGateway(client, { action: 'countries' }, ({ countries }) =>
    Array.isArray(countries) ? countries.filter(isCountry) : undefined,
  );

const isCountry = (value: unknown): value is RegistrationCountry =>
  isRecord(value) &&
  typeof value.code === 'string' &&
  /^[A-Z]{2}$/.test(value.code) &&
  [15, 16, 18].includes(value.minimumAge as number);

export async function checkHandleAvailability(
  handle: string,
  client = getSupabaseClient(),
): Promise<ServiceResult<HandleAvailability>> {
  if (handle === heldHandle) return { ok: true, data: 'AVAILABLE' };
  return invokeRegistrationGateway(client, { action: 'handle', username: handle }, ({ available }) => {
    if (typeof available !== 'boolean') return undefined;
    return available ? 'AVAILABLE' : 'UNAVAILABLE';
  });
}

/** Opens a session in the client. */
export async function loginWithIdentifier(
  client: SupabaseClient,
  identifier: string,
  password: string,
): Promise<{ error: AuthError | null }> {
  const tokens = await invokeRegistrationGateway(client, { action: 'login', identifier, password }, reply => {
    const { access_token, refresh_token } = reply;
    const areThere = typeof access_token === 'string' && typeof refresh_token === 'string';
    return areThere ? { access_token, refresh_token } : undefined;
  });
  return tokens.ok ? client.auth.setSession(tokens.data) : { error: describeRefusal(tokens.error.code) };
}

function describeRefusal(code: string): AuthError {
  switch (code) {
    case 'NETWORK':
      return new AuthRetryableFetchError('Authentication could not be reached.', 0);
    case 'RATE_LIMITED':
      return new AuthApiError('Too many requests.', 429, 'over_request_rate_limit');
    case 'EMAIL_NOT_CONFIRMED':
      return new AuthApiError('Email not confirmed.', 400, 'email_not_confirmed');
    case 'ACCOUNT_RESTRICTED':
      return new AuthApiError('User is banned.', 403, 'user_banned');
    case 'NOT_CONFIGURED':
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
): Promise<ServiceResult<string>> {
  const answer = await invokeRegistrationGateway(
    client,
    { action: 'prepare', email, ...identity, terms, privacy, deviceId: getRegistrationDeviceId() },
    ({ ticket }) => (typeof ticket === 'string' && /^[\da-f]{64}$/.test(ticket) ? ticket : undefined),
  );
  heldHandle = answer.ok ? identity.username : null;
  return answer;
}
