import { fn } from '../../core/module.ts';

/** What the service's operators tell every client. */
export const clientConfig = fn('client-config', () => ({
  minimumSupportedVersion: '0.1.0',
  featureFlags: {
    enableDirectMessages: true,
    enableFriends: true,
    enableDiscovery: true,
    DESKTOP_NOTIFICATIONS_ENABLED: true,
  },
  killSwitches: {},
}));

export const health = fn('health', () => ({ status: 'operational' }));

/** Counts arrive without names, and nobody here reads them. */
export const ingestAnalytics = fn('analytics-ingest', () => ({ ok: true }));
