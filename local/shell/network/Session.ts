import { join } from 'node:path';
import type { ClearStorageDataOptions, Session as ElectronSession, ProxyConfig } from 'electron';
import type { Chromium } from '../chromium/Chromium.ts';
import type { WebContents } from '../contents/WebContents.ts';
import { record } from '../desktop/records.ts';
import type { ElectronPart } from '../ElectronPart.ts';
import { KnownEvents } from '../KnownEvents.ts';
import { nameGaps } from '../namedGaps.ts';
import { preventableEvent } from '../preventableEvent.ts';
import { followDownloads } from './Downloads.ts';
import { Permissions } from './Permissions.ts';
import { ProtocolHandlers } from './ProtocolHandlers.ts';
import { RequestGate } from './RequestGate.ts';
import { WebRequest } from './WebRequest.ts';

const storageTypes: Record<string, string> = {
  cookies: 'cookies',
  filesystem: 'file_systems',
  indexdb: 'indexeddb',
  localstorage: 'local_storage',
  shadercache: 'shader_cache',
  serviceworkers: 'service_workers',
  cachestorage: 'cache_storage',
};

const grantedPermissions = [
  'audioCapture',
  'videoCapture',
  'displayCapture',
  'speakerSelection',
  'notifications',
  'clipboardReadWrite',
  'clipboardSanitizedWrite',
] as const;

/** All windows share the default one. Others serve requests of the host's own. */
export class Session extends KnownEvents implements ElectronPart<ElectronSession, 'protocol' | 'webRequest'> {
  readonly permissions = new Permissions();
  readonly webRequest = new WebRequest(() => this.requests.rearm());
  readonly protocol = new ProtocolHandlers(() => this.requests.rearm());
  readonly requests = new RequestGate(this.webRequest, this.protocol);
  readonly contents = new Set<WebContents>();

  constructor() {
    super('session', ['will-download']);
  }

  setPermissionCheckHandler(handler: Permissions['checkHandler']) {
    this.permissions.checkHandler = handler;
  }

  setPermissionRequestHandler(handler: Permissions['requestHandler']) {
    this.permissions.requestHandler = handler;
  }

  /** No page can reach a device here: Chromium finds none. */
  setDevicePermissionHandler(handler: unknown) {
    record('session.setDevicePermissionHandler', handler);
  }

  /** Chromium chooses by itself here. */
  setDisplayMediaRequestHandler(handler: unknown) {
    record('session.setDisplayMediaRequestHandler', handler);
  }

  /** Chromium takes a proxy only when it starts. */
  async setProxy(config: ProxyConfig) {
    record('session.setProxy', config);
  }

  async clearCache() {
    const page = await this.#anyPage();
    await page?.send('Network.clearBrowserCache');
  }

  async clearStorageData({ origin, storages }: ClearStorageDataOptions = {}) {
    const types = storages?.map(storage => storageTypes[storage]).join() ?? 'all';
    const origins = origin ? [origin] : [...this.contents].map(contents => contents.mainFrame.origin);
    const page = await this.#anyPage();
    for (const each of new Set(origins)) {
      await page?.send('Storage.clearDataForOrigin', { origin: each, storageTypes: types });
    }
  }

  /** Chromium clears what all pages share through any of them. */
  async #anyPage() {
    const [contents] = this.contents;
    return (await contents?.page)?.session;
  }

  async begin(chromium: Chromium, userData: string) {
    // Chromium itself never asks anybody: it refuses what isn't listed, and the host decides about the rest.
    await chromium.browser.send('Browser.grantPermissions', { permissions: [...grantedPermissions] });
    const find = (frameId: string) => [...this.contents].find(contents => contents.frames.get(frameId));
    await followDownloads(
      chromium,
      join(userData, 'Downloading'),
      (item, frameId) => {
        const contents = find(frameId);
        const event = preventableEvent({});
        this.emit('will-download', event, item, contents, contents?.frames.get(frameId) ?? null);
        return !event.defaultPrevented;
      },
      async ({ url, frameId }) => {
        const trail = this.requests.trails.get(url) ?? { urls: [url], mimeType: '' };
        return { userGesture: false, ...trail, ...(await find(frameId)?.describeDownload(url)) };
      },
    );
  }
}
nameGaps('session', Session.prototype);

export const defaultSession = new Session();

const partitions = new Map<string, Session>();

export function fromPartition(name: string, _options?: { cache: boolean }): Session {
  const session = partitions.get(name) ?? new Session();
  partitions.set(name, session);
  return session;
}
