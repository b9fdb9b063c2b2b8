import type { Database } from '../../core/database.ts';
import { fn } from '../../core/module.ts';
import { json, oneOf, table } from '../../core/schema.ts';

type Answer = Readonly<Record<string, unknown>>;

/** What the service's operators tell every client, as long as no row of `service_announcements` says otherwise. */
const usualAnswers = {
  'client-config': {
    minimumSupportedVersion: '0.1.0',
    featureFlags: {
      enableDirectMessages: true,
      enableFriends: true,
      enableDiscovery: true,
      DESKTOP_NOTIFICATIONS_ENABLED: true,
    },
    killSwitches: {},
  },
  health: { status: 'operational' },
};

export const service_announcements = table({ route: oneOf('client-config', 'health').pk, answer: json<Answer>() });

export function answerTo(db: Database, route: keyof typeof usualAnswers): Answer {
  return db(service_announcements).get(route)?.answer ?? usualAnswers[route];
}

export const clientConfig = fn('client-config', ({ db }) => answerTo(db, 'client-config'));
export const health = fn('health', ({ db }) => answerTo(db, 'health'));

/** Counts arrive without names, and nobody here reads them. */
export const ingestAnalytics = fn('analytics-ingest', () => ({ ok: true }));
