import type { AuthSessionEntry } from '#account/auth/authSessionsClient.ts';
import type { sessionSecurityCopy } from './sessionSecurityCopy.ts';

const browsers = new Map([
  ['chrome', 'Chrome'],
  ['edge', 'Edge'],
  ['safari', 'Safari'],
  ['firefox', 'Firefox'],
  ['opera', 'Opera'],
  ['brave', 'Brave'],
  ['samsung', 'Samsung Internet'],
  ['samsung internet', 'Samsung Internet'],
]);

const devices = new Map([
  ['windows', 'Windows'],
  ['macos', 'macOS'],
  ['mac', 'macOS'],
  ['ios', 'iOS'],
  ['iphone', 'iPhone'],
  ['ipad', 'iPad'],
  ['android', 'Android'],
  ['linux', 'Linux'],
  ['chromeos', 'ChromeOS'],
]);

type Copy = ReturnType<typeof sessionSecurityCopy>;

export const sessionDevice = ({ device }: AuthSessionEntry, copy: Copy): string =>
  devices.get(device.toLowerCase()) ?? copy.unknownDevice;

export const sessionPlatform = ({ platform, browser }: AuthSessionEntry, copy: Copy): string =>
  platform === 'desktop' ? copy.desktop : `${copy.web} · ${browsers.get(browser.toLowerCase()) ?? copy.unknownBrowser}`;

/** This one first, then those that were used last. */
export const sortSessions = (sessions: readonly AuthSessionEntry[]): AuthSessionEntry[] =>
  sessions.toSorted(
    (a, b) => Number(b.current) - Number(a.current) || Date.parse(b.lastSeenAt) - Date.parse(a.lastSeenAt),
  );
