import { bridge } from '#core/bridge/bridge.ts';
import { type EmergencyKillSwitches, emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { desktopRuntimeInfo, type RuntimeDescriptor } from '#core/platform/desktopRuntimeInfo.ts';
import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import type { ReadableStore } from '#core/state/store.ts';
import type { LogSentence } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { deepLinkService } from '#shell/links/deepLinkService.ts';
import type { NotificationPolicySnapshot } from '#shell/navigation/badgeFacts.ts';
import { notificationPolicyStateService } from '../routing/notificationPolicyStateService.ts';
import {
  isQuietHoursSoundOnly,
  type NotificationRoutingInput,
  routeNotification,
} from '../routing/notificationRouting.ts';

export interface NativeNotificationRequest {
  readonly title: string;
  readonly body?: string;
  /** Of two with the same tag within five seconds the second is left out. */
  readonly tag?: string;
  readonly category?: string;
  /** In place of what the settings say. */
  readonly silent?: boolean;
  /** Opens when the person clicks on it. */
  readonly deepLink?: string;
  readonly routing?: Partial<NotificationRoutingInput>;
  /** Tells of it elsewhere, once it may be told at all. Answers whether it has. */
  tellElsewhere?(): Promise<boolean>;
}

type Permission = 'system-controlled' | 'unsupported' | NotificationPermission;

export interface NativeNotificationResult {
  readonly ok: boolean;
  /** Absent when it was shown. */
  readonly reason?: LogSentence;
  readonly permission: Permission;
}

export type NativeNotificationCapability =
  | 'native-available'
  | 'native-unsupported'
  | 'native-checking'
  | 'browser-granted'
  | 'browser-blocked'
  | 'browser-permission-required'
  | 'unsupported';

export interface NativeNotificationStatus {
  readonly runtime: RuntimeDescriptor['runtime'];
  readonly platform: RuntimeDescriptor['platform'];
  readonly permission: Permission;
  readonly capability: NativeNotificationCapability;
  readonly supported: boolean;
  readonly nativeBridgeAvailable: boolean;
  readonly requiresPermission: boolean;
  readonly nativeDesktopEnabled: boolean;
  readonly soundEnabled: boolean;
  readonly settings: NotificationSettings;
}

const browserCapabilities = {
  granted: 'browser-granted',
  denied: 'browser-blocked',
  default: 'browser-permission-required',
} as const;
const usable = ['native-available', 'native-checking', 'browser-granted', 'browser-permission-required'];
const duplicateWindow = 5_000;

const disabled = 'Native notifications are temporarily unavailable.';
const unavailable = 'Native notifications are unavailable in this runtime.';
const noInterface = 'Native notifications unavailable in this runtime.';
const notGranted = 'Notification permission was not granted.';

interface Needs {
  killSwitches: Pick<EmergencyKillSwitches, 'isActive'>;
  policy: ReadableStore<NotificationPolicySnapshot>;
}

/** Notifications of the operating system, or of the browser where there is no host. It never raises. */
export function createNativeNotifications({ killSwitches, policy }: Needs) {
  /** What the host said; undefined until it was asked. */
  let isSupported: boolean | undefined;
  const lastShown = new Map<string, number>();

  const browserPermission = () => globalThis.Notification?.permission;
  const readSettings = () => settingsService.getSettings().notificationSettings;
  const fail = (reason: LogSentence, permission = getPermission()) => ({ ok: false, reason, permission });

  function getPermission(): Permission {
    if (bridge()?.showNotification) return isSupported === false ? 'unsupported' : 'system-controlled';
    return browserPermission() ?? 'unsupported';
  }

  function getCapability(): NativeNotificationCapability {
    if (bridge()?.showNotification) {
      if (isSupported === undefined) return 'native-checking';
      return isSupported ? 'native-available' : 'native-unsupported';
    }
    const permission = browserPermission();
    return permission ? browserCapabilities[permission] : 'unsupported';
  }

  function getStatus(): NativeNotificationStatus {
    const { runtime, platform } = desktopRuntimeInfo.getInfo();
    const capability = getCapability();
    const settings = readSettings();
    return {
      runtime,
      platform,
      permission: getPermission(),
      capability,
      supported: usable.includes(capability),
      nativeBridgeAvailable: bridge()?.showNotification !== undefined,
      requiresPermission: capability === 'browser-permission-required',
      nativeDesktopEnabled: settings.nativeDesktopEnabled,
      soundEnabled: settings.soundEnabled,
      settings,
    };
  }

  async function refreshStatus(): Promise<NativeNotificationStatus> {
    if (bridge()?.showNotification) {
      const answer = await bridge()
        ?.notifications?.getCapability()
        .catch(() => undefined);
      isSupported = answer?.ok === true && answer.supported;
    }
    return getStatus();
  }

  async function requestPermission(): Promise<NativeNotificationResult> {
    if (bridge()?.showNotification) {
      const { capability, permission } = await refreshStatus();
      return capability === 'native-available' ? { ok: true, permission } : fail(unavailable);
    }
    if (!browserPermission()) return fail(noInterface);
    const permission = browserPermission() === 'default' ? await Notification.requestPermission() : getPermission();
    return permission === 'granted' ? { ok: true, permission } : fail(notGranted, permission);
  }

  /** Whether it may be shown now; then the next one like it has to wait. */
  function takeTurn(key: string): boolean {
    const now = Date.now();
    for (const [old, time] of lastShown) if (now - time > duplicateWindow) lastShown.delete(old);
    if (lastShown.has(key)) return false;
    lastShown.set(key, now);
    return true;
  }

  /** Undefined where there is no host that could. */
  async function showInHost(
    request: NativeNotificationRequest,
    silent: boolean,
  ): Promise<NativeNotificationResult | undefined> {
    const { title, body, deepLink } = request;
    try {
      const answer = await bridge()?.showNotification?.({ title, body, silent, deepLink });
      if (!answer) return undefined;
      return answer.ok ? { ok: true, permission: getPermission() } : fail(answer.error);
    } catch {
      return fail('Native notification bridge failed safely.');
    }
  }

  function showInBrowser(request: NativeNotificationRequest, silent: boolean): NativeNotificationResult {
    const permission = browserPermission();
    if (!permission) return fail(noInterface);
    if (permission === 'default') return fail('Notification permission requires an explicit user action.');
    if (permission === 'denied') return fail(notGranted);
    const { title, body = '', tag = '', deepLink } = request;
    try {
      const shown = new Notification(title, { body, tag, silent });
      if (deepLink) shown.onclick = () => deepLinkService.handleDeepLink(deepLink);
      return { ok: true, permission };
    } catch {
      return fail('Notification could not be shown by the current runtime.');
    }
  }

  return {
    getPermission,
    /** Answers at once, by what is known. */
    getStatus,
    refreshStatus,
    requestPermission,

    async showNotification(request: NativeNotificationRequest): Promise<NativeNotificationResult> {
      if (killSwitches.isActive('disableNativeNotifications')) return fail(disabled);
      const { category = 'system', title, body = '', routing } = request;
      const settings = routing?.settings ?? readSettings();
      const isMention = routing?.isMention || category === 'mention';
      const decision = routeNotification({ ...routing, category, settings }, policy.getSnapshot());
      if (!decision.desktop) return fail(decision.reason);
      const key = request.tag?.trim() || [category, title, body].join(':');
      if (!takeTurn(key)) return fail('Duplicate notification suppressed.');
      if (await request.tellElsewhere?.()) return { ok: true, permission: getPermission() };
      const silent = request.silent ?? (!settings.soundEnabled || isQuietHoursSoundOnly(settings, isMention));
      const result = (await showInHost(request, silent)) ?? showInBrowser(request, silent);
      if (!result.ok) lastShown.delete(key);
      return result;
    },

    /** The host has words of its own for it. */
    async showTestNotification(
      title = 'Corvela',
      body = 'Your desktop notifications are ready for testing.',
    ): Promise<NativeNotificationResult> {
      if (killSwitches.isActive('disableNativeNotifications')) return fail(disabled);
      const { enabled, nativeDesktopEnabled, soundEnabled } = readSettings();
      if (!enabled || !nativeDesktopEnabled) return fail('Native desktop notifications are disabled in settings.');
      const asked = await requestPermission();
      if (!asked.ok) return asked;
      if (!bridge()?.showNotification) {
        return showInBrowser({ title, body, tag: 'zuvan-test-notification' }, !soundEnabled);
      }
      const { notifications } = bridge() ?? {};
      if (!notifications) return fail('Native notification test is unavailable in this runtime.');
      const answer = await notifications.sendTest().catch(() => undefined);
      if (!answer) return fail('Native notification test failed safely.');
      return answer.ok ? asked : fail(answer.error);
    },
  };
}

export type NativeNotifications = ReturnType<typeof createNativeNotifications>;

export const nativeNotificationService = kept('nativeNotificationService', ({ use }) =>
  createNativeNotifications({ killSwitches: emergencyKillSwitches, policy: use(notificationPolicyStateService) }),
);
