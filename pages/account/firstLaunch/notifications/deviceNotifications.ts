import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { createStore } from '#core/state/store.ts';
import { mutesNothing } from '#notifications/routing/notificationPolicyStateService.ts';
import { createNativeNotifications } from '#notifications/toasts/nativeNotificationService.ts';

/** Those of the computer, before it is anybody's: no place is muted yet. */
export const deviceNotifications = createNativeNotifications({
  killSwitches: emergencyKillSwitches,
  policy: createStore(mutesNothing),
});
