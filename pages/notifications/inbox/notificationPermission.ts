import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { service } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import {
  notificationPermissionOnboardingStore,
  type PermissionPromptTrigger,
} from './notificationPermissionOnboarding.ts';

interface NotificationPermission {
  getStatus(): { readonly supported: boolean; readonly permission: string };
  /** Asks the system. Answers what the permission is then. */
  request(): Promise<string>;
}

/** Provided by the notifications of the system. */
export const notificationPermission = service<NotificationPermission>('notificationPermission', {
  getStatus: () => ({ supported: false, permission: 'denied' }),
  request: async () => 'unsupported',
});

/** The moment at which the person is being asked; null while they aren't. */
export const permissionPrompt = kept('permissionPrompt', () => createStore<PermissionPromptTrigger | null>(null));

export const isAskingPermission = kept('isAskingPermission', ({ use }) =>
  deriveStore({ prompt: use(permissionPrompt) }, ({ prompt }) => prompt !== null),
);

/** Asks for the permission to notify, at a moment that makes sense of it. It happens once on a device. */
export function offerNotifications({ use }: Pick<Shell, 'use'>, trigger: PermissionPromptTrigger): void {
  const status = use(notificationPermission).getStatus();
  if (notificationPermissionOnboardingStore.takePrompt(trigger, status)) use(permissionPrompt).set(trigger);
}
