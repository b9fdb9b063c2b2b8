import { backendAnswers } from '../backend/backendAnswers.ts';
import { dataSourceService } from '../config/dataSourceService.ts';
import { loggingService } from '../logging/loggingService.ts';
import { createStore, type ReadableStore } from '../state/store.ts';
import { type ProbeTarget, probeFunctions, probeRest } from './health/probeBackend.ts';
import {
  applyRealtime,
  classifyEdgeHealth,
  createFirstSnapshot,
  explain,
  judgeProduct,
  judgeRealtime,
  stateWord,
} from './health/productState.ts';

export type HealthWord = 'healthy' | 'degraded' | 'offline' | 'unknown';

export interface NetworkStatusSnapshot {
  readonly state: 'online' | 'offline' | 'backend_unreachable' | 'degraded' | 'checking';
  readonly browserOnline: boolean;
  /** Null until the backend was asked. */
  readonly backendReachable: boolean | null;
  readonly checkedAt: string | null;
  readonly reason?: string;
  /** What people are told: everything works, something doesn't, nothing does. */
  readonly product: 'ONLINE' | 'LIMITED' | 'OFFLINE';
  /** When the connection was lost; null while there is one. */
  readonly offlineSince: number | null;
  readonly rest: HealthWord;
  readonly realtime: HealthWord;
  readonly edge: HealthWord;
  readonly edgeCapability: EdgeCapability;
}

type EdgeCapability = 'EDGE_UNKNOWN' | 'EDGE_HEALTHY' | 'EDGE_UNAVAILABLE';

interface EdgeHealth {
  health: HealthWord;
  capability: EdgeCapability;
}

/** Companion windows don't start it: their calls of serverless functions are refused, so they would read LIMITED. */
export interface NetworkStatusService extends ReadableStore<NetworkStatusSnapshot> {
  /** Checks go on until everybody who started them has stopped them. A start that names an interval checks at once. */
  start(options?: { healthCheckIntervalMs?: number }): () => void;
  checkBackendHealth(timeoutMs?: number, force?: boolean): Promise<NetworkStatusSnapshot>;
  /** Only the sources "feed" and "presence" count. */
  noteRealtime(report: { source: string; health: HealthWord }): void;
  classifyEdgeHealth(result: { reached: boolean; ok: boolean; status: number }): EdgeHealth;
}

export interface NetworkStatusOptions {
  getTarget(): ProbeTarget | { reason: string; isDemo: boolean };
  now?: () => number;
}

const healthyPause = 30_000;
const doubtfulPause = 60_000;
const offlinePause = 15_000;
const longestPause = 120_000;
const spacing = 15_000;
const probeTimeout = 3_500;
const browserOfflineReason = 'Browser reports offline.';

export function createNetworkStatusService({ getTarget, now = Date.now }: NetworkStatusOptions): NetworkStatusService {
  const store = createStore(createFirstSnapshot(isBrowserOnline()));
  const realtimeReports = new Map<string, HealthWord>();
  let owners = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let running: Promise<NetworkStatusSnapshot> | undefined;
  let lastStart = Number.NEGATIVE_INFINITY;
  let failures = 0;
  /** Moves with every online and offline event: what a check began before it no longer holds. */
  let generation = 0;
  let outageLogged = false;
  let answers = 0;
  let stopHearing: (() => void) | undefined;

  const judgeRealtimeReports = () =>
    judgeRealtime(['feed', 'presence'].map(name => realtimeReports.get(name) ?? 'unknown'));

  function publish(rest: HealthWord, edge: EdgeHealth, givenReason?: string): NetworkStatusSnapshot {
    const health = { browserOnline: isBrowserOnline(), rest, edge: edge.health, realtime: judgeRealtimeReports() };
    const product = judgeProduct(health);
    const offlineSince = product === 'OFFLINE' ? (store.getSnapshot().offlineSince ?? now()) : null;
    const snapshot = {
      ...health,
      state: stateWord(product, health.browserOnline),
      backendReachable: rest === 'unknown' ? null : rest !== 'offline',
      checkedAt: new Date(now()).toISOString(),
      product,
      offlineSince,
      edgeCapability: edge.capability,
    };
    const reason = givenReason ?? explain(snapshot);
    store.set({ ...snapshot, ...(reason && { reason }) });
    return store.getSnapshot();
  }

  const publishBrowserOffline = () => {
    const { edge, edgeCapability } = store.getSnapshot();
    return publish('offline', { health: edge, capability: edgeCapability }, browserOfflineReason);
  };

  const publishChecking = () =>
    store.update(snapshot => ({ ...snapshot, state: 'checking', browserOnline: isBrowserOnline() }));

  async function check(timeoutMs: number): Promise<NetworkStatusSnapshot> {
    const begun = generation;
    if (!isBrowserOnline()) {
      failures = 0;
      return publishBrowserOffline();
    }
    const target = getTarget();
    if (!('url' in target)) {
      const unasked: EdgeHealth = { health: 'unknown', capability: 'EDGE_UNKNOWN' };
      return publish(target.isDemo ? 'healthy' : 'offline', unasked, target.reason);
    }
    const isLive = store.getSnapshot().realtime === 'healthy';
    const answersBefore = answers;
    let rest = await probeRest(target, timeoutMs);
    // On a bad line an answer gets lost now and then, while everything works.
    if (rest === 'offline' && isLive && begun === generation) rest = await probeRest(target, timeoutMs);
    if (begun !== generation) return store.getSnapshot();
    // On a slow line it waited behind what people have asked for, and got.
    if (rest === 'offline' && answers > answersBefore) rest = 'healthy';
    failures = rest === 'healthy' ? 0 : failures + 1;
    const { product, state } = store.getSnapshot();
    if (product === 'OFFLINE' && state !== 'checking' && rest === 'healthy') publishChecking();
    let functions = await probeFunctions(target, timeoutMs);
    if (!functions.reached && isLive && begun === generation) functions = await probeFunctions(target, timeoutMs);
    const edge = classifyEdgeHealth(functions);
    if (begun !== generation) return store.getSnapshot();
    noteOutage(edge);
    return publish(rest, edge);
  }

  function noteOutage({ capability }: EdgeHealth): void {
    const isOutage = capability === 'EDGE_UNAVAILABLE';
    if (isOutage && !outageLogged) {
      loggingService.logWarn('Edge health is unavailable', { capability }, 'network-status');
    }
    outageLogged = isOutage;
  }

  async function checkBackendHealth(timeoutMs = probeTimeout, force = false): Promise<NetworkStatusSnapshot> {
    if (running) return running;
    // The clock may have been set back since.
    if (!force && Math.abs(now() - lastStart) < spacing) {
      if (timer === undefined) scheduleNext();
      return store.getSnapshot();
    }
    lastStart = now();
    running = check(timeoutMs).finally(() => {
      running = undefined;
      scheduleNext();
    });
    return running;
  }

  function choosePause(): number {
    const { rest } = store.getSnapshot();
    const offline = Math.min(offlinePause * 2 ** Math.min(failures, 3), longestPause);
    return rest === 'healthy' ? healthyPause : rest === 'offline' ? offline : doubtfulPause;
  }

  /** Nobody reads then how the backend is, and the live connection tells when it is gone. Whoever comes back has it asked. */
  function isUnseenAndWell(): boolean {
    const { product, realtime } = store.getSnapshot();
    return globalThis.document?.visibilityState === 'hidden' && product === 'ONLINE' && realtime === 'healthy';
  }

  function scheduleNext(pause = choosePause()): void {
    clearTimeout(timer);
    timer = undefined;
    if (!owners) return;
    timer = setTimeout(() => {
      timer = undefined;
      if (isUnseenAndWell()) scheduleNext();
      else void checkBackendHealth();
    }, pause);
  }

  /** After a long outage the next check may be two minutes away. */
  function onAnswer(): void {
    answers += 1;
    if (store.getSnapshot().rest !== 'offline' || !isBrowserOnline() || running) return;
    const early = lastStart + spacing - now();
    // The clock may have been set back since.
    if (early > 0 && early <= spacing) scheduleNext(early);
    else void checkBackendHealth();
  }

  function onOffline(): void {
    generation += 1;
    publishBrowserOffline();
  }

  async function onOnline(): Promise<void> {
    generation += 1;
    const begun = generation;
    publishChecking();
    await running;
    if (begun === generation) await checkBackendHealth(probeTimeout, true);
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    start({ healthCheckIntervalMs } = {}) {
      owners += 1;
      if (owners === 1) {
        globalThis.addEventListener?.('online', onOnline);
        globalThis.addEventListener?.('offline', onOffline);
        stopHearing = backendAnswers.add(onAnswer);
      }
      if (healthCheckIntervalMs && !running && timer === undefined) void checkBackendHealth();
      let stopped = false;
      return () => {
        if (stopped) return;
        stopped = true;
        owners -= 1;
        if (owners) return;
        globalThis.removeEventListener?.('online', onOnline);
        globalThis.removeEventListener?.('offline', onOffline);
        stopHearing?.();
        clearTimeout(timer);
        timer = undefined;
      };
    },
    checkBackendHealth,
    noteRealtime({ source, health }) {
      if (realtimeReports.get(source) === health) return;
      realtimeReports.set(source, health);
      store.update(snapshot => applyRealtime(snapshot, judgeRealtimeReports()));
      // A live connection tells that the backend is back, up to two minutes before the next check would.
      const isBack = health === 'healthy' && store.getSnapshot().rest === 'offline';
      if (isBack) void checkBackendHealth(probeTimeout, true);
    },
    classifyEdgeHealth,
  };
}

export const networkStatusService = createNetworkStatusService({
  getTarget() {
    const { isMock, explicit, configured, reason } = dataSourceService.getStatus();
    if (isMock && explicit) return { isDemo: true, reason: 'Backend health check skipped in explicit mock mode.' };
    if (!configured) return { isDemo: false, reason: reason ?? 'Supabase backend is not configured.' };
    return dataSourceService.getSupabaseConfig();
  },
});

/** True as well where the page can't tell. */
function isBrowserOnline(): boolean {
  return globalThis.navigator?.onLine !== false;
}
