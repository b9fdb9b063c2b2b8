import type { DesktopIpcResult } from '#contract/bridge.ts';
import { isOneOf } from '#contract/exchanges/reader.ts';
import type { DeviceLocalSettings, SafeLocation } from '#contract/exchanges/settingsExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { isRecord } from '#core/values/isRecord.ts';

type Preferences = Pick<
  DeviceLocalSettings,
  'startupVisibility' | 'closeBehavior' | 'startupDestination' | 'lastSafeLocation'
>;

/** Whether the application can start with the system on this machine. */
type StartupCapability = 'supported' | 'unsupported' | 'dev-unavailable' | 'unavailable';

export interface DesktopBehaviorState extends Readonly<Preferences> {
  readonly launchAtStartup: boolean;
  readonly startupCapability: StartupCapability;
  readonly trayAvailable: boolean;
  /** False until the host has said what was chosen: before that there is nothing to show. */
  readonly isKnown: boolean;
}

/** How the application starts and closes on this machine. Each change answers the state that came of it. */
export interface DesktopBehaviorService extends ReadableStore<DesktopBehaviorState> {
  refresh(): Promise<DesktopBehaviorState>;
  updatePreferences(changes: Partial<Preferences>): Promise<DesktopBehaviorState>;
  setLaunchAtStartup(isOn: boolean): Promise<DesktopBehaviorState>;
  rememberSafeLocation(location: SafeLocation): Promise<DesktopBehaviorState>;
}

const isSafeLocation = isOneOf<SafeLocation>('feed', 'messages', 'communities');

const initial: DesktopBehaviorState = {
  launchAtStartup: false,
  startupVisibility: 'normal',
  closeBehavior: 'quit',
  startupDestination: 'last',
  lastSafeLocation: null,
  startupCapability: 'unavailable',
  trayAvailable: false,
  isKnown: false,
};

export function createDesktopBehavior(): DesktopBehaviorService {
  const state = createStore(initial);
  const inTurn = createTaskQueues();

  function publish(changes: Partial<DesktopBehaviorState>): DesktopBehaviorState {
    state.update(current => ({ ...current, ...changes }));
    return state.getSnapshot();
  }

  /** Nobody knows what the host made of it. */
  const publishDegraded = () =>
    publish({
      startupCapability: bridge()?.startup ? 'unavailable' : 'unsupported',
      trayAvailable: bridge()?.tray !== undefined,
    });

  async function applyCloseBehavior({ closeBehavior }: Preferences): Promise<boolean> {
    const answer = await ask(() => bridge()?.tray?.setCloseToTray(closeBehavior === 'tray'));
    return answer?.supported ?? false;
  }

  async function store(changes: Partial<Preferences>): Promise<DesktopBehaviorState> {
    // Small windows change some of it too, and nothing says so here.
    const current = await ask(() => bridge()?.settings?.get());
    const known = current && normalizeDesktopBehavior(current.settings);
    const answer = await ask(() => bridge()?.settings?.set(withMirrors({ ...known, ...changes })));
    if (!answer) return publishDegraded();
    const stored = normalizeDesktopBehavior(answer.settings);
    const trayAvailable = await applyCloseBehavior(stored);
    if (stored.closeBehavior !== 'tray' || trayAvailable) return publish({ ...stored, trayAvailable, isKnown: true });
    // Without a tray a hidden window could never be brought back.
    const corrected = await ask(() => bridge()?.settings?.set(withMirrors({ closeBehavior: 'quit' })));
    const settings = corrected ? normalizeDesktopBehavior(corrected.settings) : stored;
    return publish({ ...settings, closeBehavior: 'quit', trayAvailable, isKnown: true });
  }

  /** All of it is sent each time, so that one that began before the last was stored would undo that. */
  const updatePreferences = (changes: Partial<Preferences>) => inTurn('', () => store(changes));

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    updatePreferences,
    async refresh() {
      const [answer, startup] = await Promise.all([
        ask(() => bridge()?.settings?.get()),
        ask(() => bridge()?.startup?.getState()),
      ]);
      if (!answer) return publishDegraded();
      const settings = normalizeDesktopBehavior(answer.settings);
      return publish({
        ...settings,
        trayAvailable: await applyCloseBehavior(settings),
        launchAtStartup: startup?.supported === true && startup.enabled,
        startupCapability: describeCapability(startup),
        isKnown: true,
      });
    },
    async setLaunchAtStartup(isOn) {
      if (!bridge()?.startup) return publishDegraded();
      const answer = await ask(() => bridge()?.startup?.setEnabled(isOn));
      return answer
        ? publish({ launchAtStartup: answer.enabled, startupCapability: 'supported' })
        : publish({ launchAtStartup: false, startupCapability: 'unavailable' });
    },
    rememberSafeLocation: async location =>
      isSafeLocation(location) ? updatePreferences({ lastSafeLocation: location }) : state.getSnapshot(),
  };
}

/** Undefined when the host refuses, fails or isn't there. */
async function ask<Fields>(request: () => Promise<DesktopIpcResult<Fields>> | undefined): Promise<Fields | undefined> {
  const answer = await Promise.resolve()
    .then(request)
    .catch(() => undefined);
  return answer?.ok ? answer : undefined;
}

function describeCapability(startup: { supported: boolean } | undefined): StartupCapability {
  if (!startup) return 'unavailable';
  if (startup.supported) return 'supported';
  return bridge()?.getRuntimeInfo?.().platform === 'linux' ? 'unsupported' : 'dev-unavailable';
}

/** Older versions of the host read the two last fields. */
const withMirrors = (changes: Partial<Preferences>) => ({
  ...changes,
  ...(changes.startupVisibility && { launchMinimized: changes.startupVisibility === 'tray' }),
  ...(changes.closeBehavior && { closeToTray: changes.closeBehavior === 'tray' }),
});

/** Settings of older versions say the same in other fields. */
export function normalizeDesktopBehavior(given: unknown): Preferences {
  const settings = isRecord(given) ? given : {};
  const { startupVisibility, closeBehavior, startupDestination, lastSafeLocation } = settings;
  const isOneOf = <Word extends string>(value: unknown, ...words: Word[]): value is Word =>
    words.some(word => word === value);
  return {
    startupVisibility: isOneOf(startupVisibility, 'normal', 'tray')
      ? startupVisibility
      : settings.launchMinimized === true
        ? 'tray'
        : 'normal',
    closeBehavior: isOneOf(closeBehavior, 'tray', 'quit')
      ? closeBehavior
      : settings.closeToTray === false
        ? 'quit'
        : 'tray',
    startupDestination:
      startupDestination === 'last' || isSafeLocation(startupDestination) ? startupDestination : 'last',
    lastSafeLocation: isSafeLocation(lastSafeLocation) ? lastSafeLocation : null,
  };
}

export const desktopBehaviorService = createDesktopBehavior();
