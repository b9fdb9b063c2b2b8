import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pass } from 'node:timers/promises';
import { app, type BrowserWindow } from 'electron';
import type { NsisUpdater, UpdateDownloadedEvent } from 'electron-updater';
import type { UpdaterState } from '../contract/exchanges/updateExchanges.ts';
import { confirmRestart } from './confirmRestart.ts';
import { expectedDigest } from './expectedInstaller.ts';
import { type Installer, isGenuine, isSignedBy } from './installerTrust.ts';
import { openUpdateClient } from './openUpdateClient.ts';
import { releaseChannelOf } from './releaseChannel.ts';
import { readUpdateSource, type UpdateSource } from './updateSource.ts';

const timeBetweenChecks = 6 * 60 * 60 * 1000;
/** A busy machine may not tell in time who signed this program. Then it is asked again. */
const timeBetweenQuestions = 60 * 1000;
/** So long a page that starts may take to say whether updates rest. One that can't start may need one. */
const patience = 20 * 1000;
const noFeed = 'No update feed is configured for this build.';
/** What really happened names addresses and files, which are no business of a page. */
const trouble = 'The update service reported a problem. Your current version is unchanged.';

export type Updater = ReturnType<typeof createUpdater>;

/** Keeps an installed application current, with nothing but what its own publisher has signed. */
export function createUpdater(sendState: (state: UpdaterState) => void) {
  let state: UpdaterState = {
    status: 'idle',
    enabled: false,
    version: null,
    releaseChannel: releaseChannelOf(app.getVersion()) ?? 'unsupported',
    message: 'Updater is idle.',
    progress: null,
    checkedAt: null,
  };
  let running: { client: NsisUpdater; source: UpdateSource } | null = null;
  let timer: NodeJS.Timeout | undefined;
  /** What "ready_to_install" is about. */
  let installer: Installer | null = null;
  let isRestarting = false;
  let isPaused = false;
  const heard = Promise.withResolvers<void>();

  function publish(change: Partial<UpdaterState>): UpdaterState {
    if (change.status && change.status !== 'ready_to_install') installer = null;
    state = { ...state, ...change };
    sendState(state);
    return state;
  }

  const refuse = (message: string) => publish({ status: 'unsupported', message });

  /** Answers at once. Whether updates are enabled turns out later. */
  function initUpdater(): UpdaterState {
    if (process.platform !== 'win32') return refuse('Automatic updates are unavailable on this platform.');
    if (!app.isPackaged) return refuse('Automatic updates run only in installed builds.');
    const source = readUpdateSource(app.getVersion(), readManifest(), process.env);
    if (!source) return refuse(noFeed);
    void begin(source);
    return state;
  }

  async function begin(source: UpdateSource) {
    // Whoever could replace this program could also name another signer.
    const isOurs = await isSignedBy(source.signer, process.execPath);
    if (isOurs === null) {
      timer = setTimeout(begin, timeBetweenQuestions, source).unref();
      return state;
    }
    if (!isOurs) return refuse(noFeed);
    try {
      const client = await openUpdateClient(source);
      follow(client);
      running = { client, source };
      timer = setInterval(checkUnasked, timeBetweenChecks).unref();
    } catch (error) {
      console.warn('The updater could not start:', error);
      return publish({ status: 'error', message: 'The update service could not be initialized.' });
    }
    publish({ status: 'idle', enabled: true, message: 'Automatic updates are enabled for this channel.' });
    await Promise.race([heard.promise, pass(patience, undefined, { ref: false })]);
    return checkUnasked();
  }

  const checkUnasked = async () => (isPaused ? state : checkForUpdates());

  function follow(client: NsisUpdater) {
    client.on('checking-for-update', () =>
      publish({
        status: 'checking',
        version: null,
        progress: null,
        message: 'Checking for updates…',
        checkedAt: new Date().toISOString(),
      }),
    );
    client.on('update-available', ({ version }) =>
      publish({
        status: 'available',
        version,
        progress: 0,
        message: `Update ${version} is available. Downloading…`,
      }),
    );
    client.on('update-not-available', () =>
      publish({ status: 'up_to_date', version: null, progress: null, message: 'Corvela is up to date.' }),
    );
    client.on('download-progress', ({ percent }) => {
      const progress = Math.max(0, Math.min(100, Math.round(percent)));
      publish({ status: 'downloading', progress, message: `Downloading update… ${progress}%` });
    });
    client.on('update-downloaded', accept);
    client.on('error', error => {
      console.warn('The update client reported:', error);
      const wasOffered = state.status === 'available' || state.status === 'downloading';
      const status = isRestarting ? 'install_failed' : wasOffered ? 'download_failed' : 'error';
      isRestarting = false;
      publish({ status, progress: null, message: trouble });
    });
  }

  async function accept(update: UpdateDownloadedEvent) {
    const { version, downloadedFile: file } = update;
    const digest = running && expectedDigest(update, running.source.feed);
    if (!running || !digest) return;
    const isOurs = await isGenuine({ file, digest }, running.source.signer);
    const isAwaited = ['available', 'downloading', 'download_failed'].includes(state.status);
    if (!running || state.version !== version || !isAwaited) return;
    if (!isOurs) {
      publish({ status: 'download_failed', progress: null, message: trouble });
      return;
    }
    installer = { file, digest };
    const message = `Update ${version} is ready. Restart Corvela to install.`;
    publish({ status: 'ready_to_install', progress: 100, message });
  }

  /** Answers when what it has found is downloaded too. */
  async function checkForUpdates(): Promise<UpdaterState> {
    const isBusy = ['checking', 'available', 'downloading', 'ready_to_install'].includes(state.status);
    if (!running || isBusy || isRestarting) return state;
    try {
      const found = await running.client.checkForUpdates();
      return await finish(found?.downloadPromise);
    } catch {
      const message = 'The update check could not be completed. Your current version is unchanged.';
      return publish({ status: 'error', message });
    }
  }

  async function downloadUpdate(): Promise<UpdaterState> {
    if (!running || !['available', 'download_failed'].includes(state.status)) return state;
    return finish(running.client.downloadUpdate());
  }

  /** A download that fails is no failed check: it can be asked for again. */
  async function finish(download: Promise<unknown> | null | undefined): Promise<UpdaterState> {
    try {
      await download;
      return state;
    } catch {
      const message = 'Update download failed. No package was installed.';
      return publish({ status: 'download_failed', progress: null, message });
    }
  }

  /** Answers before the person is asked, as the page that wants the answer may be gone afterwards. */
  function quitAndInstall(window: BrowserWindow): UpdaterState {
    if (isRestarting) return state;
    if (!installer) return publish({ message: 'No downloaded update is ready to install yet.' });
    isRestarting = true;
    setImmediate(install, window, installer);
    return state;
  }

  async function install(window: BrowserWindow, chosen: Installer) {
    try {
      const isWanted = (await confirmRestart(window)) && !window.isDestroyed();
      // The file has lain on the disk for a while.
      const isOurs = isWanted && running !== null && (await isGenuine(chosen, running.source.signer));
      if (isWanted && (!isOurs || installer !== chosen)) throw new Error('The installer has changed.');
      if (isWanted && !window.isDestroyed()) running?.client.quitAndInstall(false, true);
      else isRestarting = false;
    } catch (error) {
      console.warn('The update was not installed:', error);
      isRestarting = false;
      const message = 'Update installation failed. The current app remains unchanged.';
      publish({ status: 'install_failed', message });
    }
  }

  return {
    get state() {
      return state;
    },
    /** Who asks for an update still gets one. */
    setPaused(wanted: boolean): UpdaterState {
      isPaused = wanted;
      heard.resolve();
      return state;
    },
    initUpdater,
    checkForUpdates,
    downloadUpdate,
    quitAndInstall,
    disposeUpdater() {
      clearTimeout(timer);
      running = null;
    },
  };
}

/** The application's own package file, where the build leaves its feed and signer. */
function readManifest(): unknown {
  try {
    return JSON.parse(readFileSync(join(app.getAppPath(), 'package.json'), 'utf8'));
  } catch {
    return null;
  }
}
