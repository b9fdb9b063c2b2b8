import { app, safeStorage } from 'electron';
import type { Handlers } from '../exchanges/handlers.ts';
import { createCompanionSessionRelay } from '../signIn/companionSessionRelay.ts';
import { createWindowsSecretStore } from '../signIn/desktopSecretStore.ts';
import { resolveKeyStorePlatform } from '../signIn/keyStorePlatform.ts';

type Names = 'rememberedAuth' | 'companionPublishSession' | 'companionReadSession';

/** The store keeps secrets by account. The one sign-in that is remembered has a place of its own: this is no account. */
const place = ['00000000-0000-4000-8000-000000000001', 'zuvan.auth.session'] as const;

/** `notifySessionChanged` tells the companion windows. */
export function createSignInHandlers(notifySessionChanged: () => void): Handlers<Names> {
  const relay = createCompanionSessionRelay(notifySessionChanged);
  const secrets = createWindowsSecretStore(app.getPath('userData'), {
    platform: resolveKeyStorePlatform(app.isPackaged, process.env),
    isReady: () => app.isReady(),
    storage: safeStorage,
  });
  return {
    rememberedAuth(_caller, operation, value) {
      if (operation === 'get') return secrets.get(...place);
      if (operation === 'remove') secrets.delete(...place);
      else if (operation === 'set' && typeof value === 'string') secrets.set(...place, value);
      else throw new Error('INVALID_REMEMBERED_AUTH_OPERATION');
      return undefined;
    },
    companionPublishSession: (caller, session) => relay.publish(caller.contents, session),
    companionReadSession: relay.read,
  };
}
