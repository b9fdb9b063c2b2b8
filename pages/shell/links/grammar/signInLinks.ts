/*
 * Reads what people bring back from a provider, from the account site or from a mail. Each reader
 * refuses fragments and parameters it doesn't know, then looks for a well-formed proof or, failing
 * that, an error fit to show. Proofs and errors end up in the action; what it takes to check them
 * with a server is left to whoever receives it.
 */
import { hasControlCharacter } from '#contract/exchanges/reader.ts';
import { hasOnlyParameters } from '#contract/links/linkQuery.ts';
import { accept, type DeepLinkParseResult, type LinkProvider, type MailProof, refuse } from '../deepLink.ts';

const stateForm = /^[\w-]{32,128}$/;
const codeForm = /^[\w.~-]{8,1024}$/;

/** What proves that somebody has been at a provider. */
const proofs: Record<LinkProvider, { name: 'code' | 'exchange'; form: RegExp }> = {
  google: { name: 'code', form: codeForm },
  apple: { name: 'code', form: codeForm },
  steam: { name: 'exchange', form: stateForm },
  epic: { name: 'exchange', form: stateForm },
};
/**
 * Own keys only, or `toString` would pass as a provider.
 */
const isProvider = (name: string): name is LinkProvider => Object.hasOwn(proofs, name);

/**
 * Both forms are anchored, so a match is the whole value. A missing parameter becomes empty text,
 * which is too short for either.
 */
const read = (query: URLSearchParams, name: string, form: RegExp) => form.exec(query.get(name) ?? '')?.[0];
/**
 * `||` also passes over an empty description, so the bare error is used then.
 */
const getErrorText = (query: URLSearchParams) => query.get('error_description') || query.get('error') || '';

/** People read it, so it stays short and plain. */
function readError(query: URLSearchParams): string | undefined {
  const text = getErrorText(query);
  return text && text.length <= 240 && !hasControlCharacter(text) ? text : undefined;
}

/** Somebody comes back from a provider. */
export function readAuthCallback({ searchParams: query, hash, href }: URL): DeepLinkParseResult {
  const refused = refuse('INVALID_AUTH_CALLBACK');
  const provider = query.get('provider') ?? '';
  const state = read(query, 'state', stateForm);
  // Empty values don't count: `code=&error=denied` has one outcome, while a code beside an error
  // has two and is refused.
  const outcomes = [query.get('code'), query.get('exchange'), getErrorText(query)].filter(Boolean);
  const allowed = ['code', 'exchange', 'state', 'provider', 'error', 'error_description'];
  if (hash || !hasOnlyParameters(query, ...allowed) || outcomes.length !== 1) return refused;
  if (!isProvider(provider) || !state) return refused;
  const link = { type: 'authCallback', provider, state } as const;
  const error = readError(query);
  if (error) return accept(href, { ...link, error });
  // An error that `readError` turned down also gets here. It was the only outcome, so no proof is
  // found and the link is refused.
  const { name, form } = proofs[provider];
  const proof = read(query, name, form);
  if (!proof) return refused;
  return accept(href, name === 'code' ? { ...link, code: proof } : { ...link, exchange: proof });
}

/** The account site hands a sign-in over. */
export function readSessionLink({ searchParams: query, hash, href }: URL): DeepLinkParseResult {
  const nonce = read(query, 'nonce', stateForm);
  const error = readError(query);
  if (hash || !hasOnlyParameters(query, 'nonce', 'error', 'error_description') || !(nonce || error)) {
    return refuse('INVALID_AUTH_CALLBACK');
  }
  // A good nonce wins over an error. Without one the check above has made sure of the error, so
  // the empty text only satisfies the types.
  return accept(href, { type: 'sessionContinue', ...(nonce ? { nonce } : { error: error ?? '' }) });
}

/** Somebody has followed a link in one of our mails. */
export function readMailLink(
  url: URL,
  action: 'reset-password' | 'verify-email',
  canonical: string,
): DeepLinkParseResult {
  const type = url.searchParams.get('type');
  if (action === 'reset-password') {
    // The type may be left out, but a wrong one is refused before any proof is read.
    const proof = (type === null || type === 'recovery') && readMailProof(url, 'recovery');
    return proof ? accept(canonical, { type: 'passwordRecovery', ...proof }) : refuse('INVALID_PASSWORD_RECOVERY_LINK');
  }
  // Only a missing type means `signup`; an empty `type=` stays empty and is refused.
  const purpose = type ?? 'signup';
  const proof = (purpose === 'signup' || purpose === 'email_change') && readMailProof(url, purpose);
  return proof ? accept(canonical, { type: 'emailVerification', ...proof }) : refuse('INVALID_EMAIL_VERIFICATION_LINK');
}

/**
 * The first well-formed one wins: token hash, code, error. Only a token hash carries the type
 * along.
 */
function readMailProof<AuthType extends string>(
  { searchParams: query, hash }: URL,
  authType: AuthType,
): MailProof<AuthType> | null {
  if (hash || !hasOnlyParameters(query, 'code', 'token_hash', 'type', 'error', 'error_description')) return null;
  const tokenHash = read(query, 'token_hash', codeForm);
  if (tokenHash) return { tokenHash, authType };
  const code = read(query, 'code', codeForm);
  if (code) return { code };
  const error = readError(query);
  return error ? { error } : null;
}
