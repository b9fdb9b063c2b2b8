import { compatibilityHeaders } from '../config/apiCompatibility.ts';
import { dataSourceService } from '../config/dataSourceService.ts';
import { loggingService } from '../logging/loggingService.ts';
import { localPageStorage } from '../storage/pageStorage.ts';
import { createStoredPermission } from '../storage/storedPermission.ts';
import { isRecord } from '../values/isRecord.ts';

/** Counts without names. They stay on the device unless the user allowed otherwise. */
export interface AnalyticsService {
  /** The property `count` says how often; the others are a few fixed words that tell kinds apart. */
  trackEvent(name: string, properties?: Readonly<Record<string, string | number | boolean>>): void;
  isEnabled(): boolean;
  setEnabled(enabled: boolean): boolean;
  /** "none" in builds that have nobody to send counts to. */
  getExternalProvider(): string;
  isExternalProviderEnabled(): boolean;
  /** The stored permission; false as well when it could not be stored. */
  setExternalProviderEnabled(enabled: boolean): boolean;
}

type Counts = Record<string, number>;

const storageKey = 'zuvan.analytics.counts.v1';
const mostKinds = 200;
const sendingPause = 60_000;

export function createAnalyticsService(): AnalyticsService {
  const counting = createStoredPermission('zuvan.analytics.enabled.v1');
  const sending = createStoredPermission('zuvan.analytics.externalConsent.v1');
  let isScheduled = false;

  const hasProvider = () => {
    const { isSupabase, configured } = dataSourceService.getStatus();
    return isSupabase && configured;
  };

  async function send(): Promise<void> {
    isScheduled = false;
    if (!counting.isGranted() || !sending.isGranted()) return;
    const counts = readCounts();
    // Taken out first, so that another window doesn't send them too.
    localPageStorage.remove(storageKey);
    try {
      await postCounts(counts);
    } catch (error) {
      loggingService.logWarn('Usage counts could not be sent', { error }, 'analytics');
      if (counting.isGranted() && sending.isGranted()) addCounts(counts);
    }
  }

  return {
    trackEvent(name, { count = 1, ...properties } = {}) {
      if (!counting.isGranted()) return;
      addCounts({ [JSON.stringify({ name, ...properties })]: Number(count) });
      if (isScheduled || !sending.isGranted() || !hasProvider()) return;
      isScheduled = true;
      setTimeout(send, sendingPause);
    },
    isEnabled: counting.isGranted,
    setEnabled(enabled) {
      counting.set(enabled);
      if (!counting.isGranted()) localPageStorage.remove(storageKey);
      return counting.isGranted();
    },
    getExternalProvider: () => (hasProvider() ? 'usage-counts' : 'none'),
    isExternalProviderEnabled: sending.isGranted,
    setExternalProviderEnabled(enabled) {
      // Nobody agreed to send what was counted before.
      if (sending.set(enabled)) localPageStorage.remove(storageKey);
      return sending.isGranted();
    },
  };
}

export const analyticsService = createAnalyticsService();

async function postCounts(counts: Counts): Promise<void> {
  const { url, anonKey } = dataSourceService.getSupabaseConfig();
  const events = Object.entries(counts).map(([kind, count]) => ({ ...JSON.parse(kind), count }));
  const reply = await fetch(`${url}/functions/v1/analytics-ingest`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', apikey: anonKey, ...compatibilityHeaders() },
    body: JSON.stringify({ events }),
    credentials: 'omit',
    signal: AbortSignal.timeout(10_000),
  });
  if (!reply.ok) throw new Error(`The backend answered ${reply.status}.`);
}

function addCounts(added: Counts): void {
  const counts = readCounts();
  for (const [kind, count] of Object.entries(added)) {
    if (kind in counts || Object.keys(counts).length < mostKinds) counts[kind] = (counts[kind] ?? 0) + count;
  }
  localPageStorage.writeJson(storageKey, counts);
}

function readCounts(): Counts {
  const stored = localPageStorage.readJson(storageKey);
  return isRecord(stored) ? (stored as Counts) : {};
}
