import type { UpdaterState } from '#contract/exchanges/updateExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { createStore } from '#core/state/store.ts';

type Request = 'getState' | 'check' | 'download' | 'install';

const untold: UpdaterState = {
  status: 'idle',
  enabled: false,
  version: null,
  releaseChannel: '',
  message: '',
  progress: null,
  checkedAt: null,
};

/** What a request that the host doesn't answer comes to. */
const unanswered = {
  check: { status: 'error', message: 'The update check could not be started.' },
  download: { status: 'download_failed', message: 'The update download could not be started.' },
  install: { status: 'install_failed', message: 'The update installation could not be started.' },
} as const;

/** How the host's updater stands. Pages only ask: it decides, verifies what it loads, and asks before it restarts. */
function createUpdaterService() {
  const state = createStore(untold);

  async function request(what: Request): Promise<UpdaterState> {
    const answer = await bridge()
      ?.updates?.[what]()
      .catch(() => undefined);
    if (answer?.ok) state.set(answer.state);
    else if (what !== 'getState') state.update(last => ({ ...last, ...unanswered[what], progress: null }));
    return state.getSnapshot();
  }

  return {
    getSnapshot: state.getSnapshot,
    subscribe: state.subscribe,
    /** Follows the host until the answer is called. */
    follow(): () => void {
      const leave = bridge()?.updates?.onStateChange(state.set);
      void request('getState');
      return () => leave?.();
    },
    checkForUpdates: () => request('check'),
    downloadUpdate: () => request('download'),
    /** Nothing happens to the application before the person has agreed to restart it. */
    installUpdate: () => request('install'),
  };
}

export const updaterService = createUpdaterService();
