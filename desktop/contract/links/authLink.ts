import { hasControlCharacter } from '../exchanges/reader.ts';
import { hasOnlyParameters } from './linkQuery.ts';

const state = /^[\w-]{32,128}$/;
const code = /^[\w.~-]{8,1024}$/;

/** What proves a sign-in comes as a code from these providers and as an exchange from those. */
const codeProviders = ['google', 'apple'];
const exchangeProviders = ['steam', 'epic'];

const mailTypes: Record<string, string[]> = {
  'reset-password': ['recovery'],
  'verify-email': ['signup', 'email_change'],
};

/** `zuvan://auth/` links: the browser hands a sign-in or a mail's confirmation back to the application. */
export function isAuthLink(action: string, query: URLSearchParams): boolean {
  const matches = (name: string, pattern: RegExp) => pattern.test(query.get(name) ?? '');
  const hasOneOf = (...names: string[]) => names.filter(name => query.has(name)).length === 1;

  if (action === 'callback') {
    const provider = query.get('provider') ?? '';
    return (
      hasOnlyParameters(query, 'provider', 'state', 'code', 'exchange', 'error', 'error_description') &&
      matches('state', state) &&
      [...codeProviders, ...exchangeProviders].includes(provider) &&
      hasOneOf('code', 'exchange', 'error', 'error_description') &&
      (hasError(query) || (codeProviders.includes(provider) ? matches('code', code) : matches('exchange', state)))
    );
  }
  if (action === 'session') {
    return (
      hasOnlyParameters(query, 'nonce', 'error', 'error_description') &&
      hasOneOf('nonce', 'error', 'error_description') &&
      (hasError(query) || matches('nonce', state))
    );
  }
  const types = Object.hasOwn(mailTypes, action) ? mailTypes[action] : undefined;
  return (
    types !== undefined &&
    hasOnlyParameters(query, 'code', 'token_hash', 'type', 'error', 'error_description') &&
    hasOneOf('code', 'token_hash', 'error', 'error_description') &&
    (!query.has('type') || types.includes(query.get('type')!)) &&
    (hasError(query) || matches('code', code) || matches('token_hash', code))
  );
}

/** The text is shown to the person, so nothing that looks like an address may stand in it. */
function hasError(query: URLSearchParams): boolean {
  const text = query.get('error_description') ?? query.get('error') ?? '';
  return (
    text.length > 0 && text.length <= 240 && !hasControlCharacter(text) && !/javascript:|data:|file:|:\/\//i.test(text)
  );
}
