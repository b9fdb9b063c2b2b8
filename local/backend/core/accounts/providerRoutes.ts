import { identities, provider_visits } from '../accountTables.ts';
import type { BackendRequest, Reply } from '../http/exchange.ts';
import { Refusal, type Row } from '../schema.ts';
import { type AuthParts, type AuthRoutes, signedIn } from './authParts.ts';
import { issueToken } from './oneTimeTokens.ts';

/** Where the stand-ins for the providers' own pages are; the paths below are those of the real ones. */
const pages: Record<string, string> = {
  google: '/functions/v1/provider-pages/google/o/oauth2/v2/auth',
  apple: '/functions/v1/provider-pages/apple/auth/authorize',
};

const redirect = (url: URL): Reply => ({ status: 302, headers: { location: url.href } });

/** Ways in through an account at a provider. Its page sends people back with their address as the code. */
export function providerRoutes(parts: AuthParts): AuthRoutes {
  const { db, accounts } = parts;

  const leave = ({ query, headers }: BackendRequest, user_id: string | null): URL => {
    const provider = query.get('provider') ?? '';
    const page = pages[provider];
    if (!page) throw new Refusal(400, 'validation_failed', 'Unsupported provider: provider is not enabled');
    const { id } = db(provider_visits).insert({
      provider,
      user_id,
      redirect_to: query.get('redirect_to') ?? 'zuvan://auth/callback',
      code_challenge: query.get('code_challenge'),
    });
    const address = `http://${headers.host}`;
    return new URL(`${page}?state=${id}&redirect_uri=${encodeURIComponent(`${address}/auth/v1/callback`)}`, address);
  };

  const comeBack = ({ provider, user_id, code_challenge }: Row<typeof provider_visits>, email: string): string => {
    const owner = db(identities).find({ provider, email })?.user_id;
    if (user_id && owner && owner !== user_id) {
      throw new Refusal(422, 'identity_already_exists', 'Identity is already linked to another user');
    }
    const known = user_id ?? owner;
    const user = (known ? accounts.find({ id: known }) : accounts.find({ email })) ?? accounts.create({ email });
    accounts.addIdentity(user, provider, email);
    return issueToken(db, { purpose: 'provider', user_id: user.id, email: user.email, code_challenge });
  };

  return {
    'GET authorize': request => redirect(leave(request, null)),
    'GET user/identities/authorize': request => {
      const url = leave(request, signedIn(parts, request).user.id).href;
      return { status: 200, body: { url } };
    },
    'DELETE user/identities/:id': request => {
      const user_id = signedIn(parts, request).user.id;
      if (db(identities).where({ user_id }).length < 2) {
        throw new Refusal(422, 'single_identity_not_deletable', 'User must have at least 1 identity after unlinking');
      }
      db(identities).delete({ id: request.path[2]!, user_id });
      return { status: 200, body: {} };
    },
    'GET callback': ({ query }) => {
      const [visit] = db(provider_visits).delete({ id: query.get('state') ?? '' });
      if (!visit) throw new Refusal(400, 'bad_oauth_state', 'OAuth state not found or expired');
      const back = new URL(visit.redirect_to);
      const email = query.get('code');
      try {
        if (!email) throw new Refusal(400, 'access_denied', 'The user denied the request');
        back.searchParams.set('code', comeBack(visit, email));
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        back.searchParams.set('error', error.code);
        back.searchParams.set('error_description', error.message);
      }
      return redirect(back);
    },
  };
}
