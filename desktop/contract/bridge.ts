import type { EdgeApiRequest, EdgeApiResponse } from './edgeApi.ts';

/**
 * The object that the host places in its pages as `zuvanDesktop`. Request members answer the host's result; a
 * subscription answers the function that ends it.
 */
export interface DesktopBridge {
  getRuntimeInfo(): RuntimeInfo;
  getReleaseE2eEndpoint(): { url: string; anonKey: string } | null;
  getFinalE2eFlags(): { startupRecovery: boolean };
  getSchemaCompatLaunch(): SchemaCompatLaunch;
  appearance: {
    setInterfaceScale(scale: number): Promise<HostResult<{ scale: number }>>;
  };
  showNotification(notification: NativeNotification): Promise<HostResult>;
  notifications: {
    getCapability(): Promise<HostResult<{ supported: boolean }>>;
  };
  clipboard: {
    writeText(text: string): Promise<HostResult>;
  };
  externalLinks: {
    openUrl(url: string): Promise<HostResult<{ url: string }>>;
  };
  power: {
    onResume(listener: (event: { timestamp: string }) => void): () => void;
  };
  settings: {
    set(changes: Partial<DeviceNotificationSettings>): Promise<HostResult>;
    setLocale(language: UiLanguageCode): Promise<HostResult<{ locale: UiLanguageCode }>>;
  };
  edgeApi: {
    request(request: EdgeApiRequest): Promise<EdgeApiResponse>;
  };
  /** Keeps one text, encrypted by the operating system. Fails where the host can't keep secrets. */
  rememberedAuth: {
    get(): Promise<string | null>;
    set(value: string): Promise<void>;
    remove(): Promise<void>;
  };
  companion: {
    publishSession(session: CompanionSession | null): Promise<boolean>;
    readSession(): Promise<CompanionSession | null>;
    onSessionChanged(listener: () => void): () => void;
  };
}

/** `native` tells a host's answer from the fallback that a page gives itself. */
export type HostResult<Fields = unknown> =
  ({ ok: true; native: true } & Fields) | { ok: false; native: true; error: string };

export interface RuntimeInfo {
  runtime: 'desktop';
  /** As the operating system names itself: "win32", "darwin", "linux". */
  platform: string;
  versions: { shell: string; engine: string; scriptRuntime: string };
}

export type SchemaCompatLaunch =
  { mode: 'production' | 'local-smoke-unconfigured' } | { mode: 'local-smoke'; url: string; anonKey: string };

export interface NativeNotification {
  title: string;
  body?: string;
  silent?: boolean;
  deepLink?: string;
}

export type UiLanguageCode = 'en' | 'tr' | 'de' | 'fr' | 'es' | 'it' | 'pt' | 'nl' | 'pl' | 'ru';

/** The notification settings that belong to this machine and not to the account. */
export interface DeviceNotificationSettings {
  nativeDesktopEnabled: boolean;
  soundEnabled: boolean;
  quietHours: QuietHoursSettings;
  notifyWhileFocused: boolean;
  taskbarFlash: boolean;
  trayBadge: boolean;
  titlebarBadge: boolean;
}

export interface QuietHoursSettings {
  enabled: boolean;
  startTime: string;
  endTime: string;
  applyTo: 'normal_messages_only' | 'all_notifications' | 'sounds_only';
  allowMentions: boolean;
}

/** What the main window lends to companion windows while it is signed in. The host holds it in memory only. */
export interface CompanionSession {
  accessToken: string;
  userId: string;
  /** Seconds since the epoch. */
  expiresAt: number;
}
