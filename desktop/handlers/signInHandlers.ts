import type { Handlers } from '../exchanges/handlers.ts';
import type { CompanionSessionRelay } from '../signIn/companionSessionRelay.ts';
import type { SecretStore } from '../signIn/desktopSecretStore.ts';

/** The store keeps secrets by account. The one sign-in that is remembered has a place of its own: this is no account. */
const place = ['00000000-0000-4000-8000-000000000001', 'zuvan.auth.session'] as const;

export const createSignInHandlers = (
  secrets: SecretStore,
  relay: CompanionSessionRelay,
): Handlers<'rememberedAuth' | 'companionPublishSession' | 'companionReadSession'> => ({
  rememberedAuth(_caller, operation, value) {
    if (operation === 'get') return secrets.get(...place);
    if (operation === 'remove') secrets.delete(...place);
    else if (operation === 'set' && typeof value === 'string') secrets.set(...place, value);
    else throw new Error('INVALID_REMEMBERED_AUTH_OPERATION');
    return undefined;
  },
  companionPublishSession: (caller, session) => relay.publish(caller.contents, session),
  companionReadSession: relay.read,
});
