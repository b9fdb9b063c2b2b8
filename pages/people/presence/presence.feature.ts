import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { type PresencePreference, presenceControl } from '#shell/chrome/presenceControl.ts';
import type { Feature, Stop } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { profilePrivacyService } from '../privacy/profilePrivacyService.ts';
import { followOwnPrivacy } from './followOwnPrivacy.ts';
import { globalPresenceStore } from './globalPresenceStore.ts';
import { presenceSessionService } from './presenceSessionService.ts';
import { presenceStatusStore } from './presenceStatusStore.ts';

const ownPresenceControl = kept('presenceControl', ({ use }) => {
  return {
    ...deriveStore({ own: use(globalPresenceStore) }, ({ own }) => own.preference),
    async setPreference(preference: PresencePreference) {
      const answer = await use(presenceSessionService).setPreference(preference);
      if (!answer.ok) pushFailure(answer.error);
    },
  };
});

export const feature: Feature = {
  name: 'presence',
  keeps: [presenceStatusStore],
  provides: [provide(presenceControl, ownPresenceControl)],
  start: bePresent,
};

function bePresent({ use, userId }: Shell): Stop {
  const { start, setSharingEnabled } = use(presenceSessionService);
  const endSession = start();
  const client = serviceBackend.getClient();
  const needs = { userId, privacy: use(profilePrivacyService), shown: use(globalPresenceStore), setSharingEnabled };
  const leave = client && followOwnPrivacy(client, needs);
  const end = () => {
    leave?.();
    return endSession();
  };
  // Whoever closes the window is gone at once.
  window.addEventListener('pagehide', end, { capture: true });
  return () => {
    window.removeEventListener('pagehide', end, { capture: true });
    return end();
  };
}
