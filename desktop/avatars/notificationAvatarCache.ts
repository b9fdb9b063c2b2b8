import { createHash } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app, nativeImage } from 'electron';
import type { IncomingCallToastPayload } from '../contract/exchanges/callExchanges.ts';
import { writeFileAtomically } from '../files/atomicFile.ts';
import { avatarLetters } from './avatarLetters.ts';
import { cleanAvatarFolder } from './cleanAvatarFolder.ts';
import { downloadAvatar } from './downloadAvatar.ts';
import { drawPicture } from './drawPicture.ts';

type Caller = Pick<
  IncomingCallToastPayload,
  'callerId' | 'callerDisplayName' | 'callerAvatarPath' | 'callerAvatarUrl' | 'callerAvatarUpdatedAt'
>;

export interface NotificationAvatar {
  source: 'cache' | 'download' | 'initials' | 'app-icon';
  /** A PNG. */
  dataUrl: string;
}

/** How long a call waits for the picture to arrive. */
const patience = 1200;

/** Finds a picture for whoever calls: their own, else their initials, else the application's icon. */
export function createNotificationAvatarCache(folder = join(app.getPath('userData'), 'notification-avatar-cache')) {
  const downloads = new Map<string, Promise<Buffer | null>>();
  let isPrepared = false;

  const fileOf = (key: string) => join(folder, `${key}.png`);

  async function prepareFolder(): Promise<void> {
    mkdirSync(folder, { recursive: true });
    await cleanAvatarFolder(folder);
  }

  async function readKept(key: string): Promise<Buffer | null> {
    const png = await readFile(fileOf(key)).catch(() => null);
    return png && !nativeImage.createFromBuffer(png).isEmpty() ? png : null;
  }

  /** A full disk costs a later call its picture, not this one. */
  function keep(key: string, png: Buffer): Buffer {
    try {
      writeFileAtomically(fileOf(key), png);
    } catch (error) {
      console.warn("A caller's picture could not be kept:", error);
    }
    return png;
  }

  /** Goes on when nobody waits for it any more: the next call finds the picture. */
  function download(key: string, url: string): Promise<Buffer | null> {
    const running = downloads.get(key);
    if (running) return running;
    const started = downloadAvatar(url)
      .then(source => drawPicture({ of: 'somebody', source }))
      .then(png => keep(key, png))
      .catch(error => noteFailure('download_failed', key, error))
      .finally(() => downloads.delete(key));
    downloads.set(key, started);
    return started;
  }

  async function prepareInitials(key: string, { callerId, callerDisplayName }: Caller): Promise<Buffer | null> {
    const hue = Number.parseInt(shortHash(callerId).slice(0, 4), 16) % 360;
    const letters = avatarLetters(callerDisplayName);
    try {
      return (await readKept(key)) ?? keep(key, await drawPicture({ of: 'initials', letters, hue }));
    } catch (error) {
      return noteFailure('app_icon_fallback', key, error as Error);
    }
  }

  return async function prepareNotificationAvatar(caller: Caller): Promise<NotificationAvatar> {
    if (!isPrepared) {
      isPrepared = true;
      prepareFolder().catch(error => console.warn("The folder of callers' pictures could not be prepared:", error));
    }
    const { callerAvatarPath, callerAvatarUrl, callerAvatarUpdatedAt = 'unversioned' } = caller;
    const name = caller.callerId.replace(/[^a-z\d-]/gi, '').slice(0, 64) || 'caller';
    // An address may be signed anew for each call, a path stays.
    const source = callerAvatarPath ?? callerAvatarUrl ?? 'no-avatar';
    const key = `${name}-${shortHash(`${source}|${callerAvatarUpdatedAt}`)}`;
    const kept = await readKept(key);
    if (kept) {
      note('cache_hit', key);
      return answer('cache', kept);
    }

    // Drawn meanwhile: the first drawing takes a while.
    const initials = prepareInitials(`${name}-initials-${shortHash(caller.callerDisplayName)}`, caller);
    const downloaded = callerAvatarUrl ? await soon(download(key, callerAvatarUrl)) : null;
    if (downloaded) {
      note('download_ready', key);
      return answer('download', downloaded);
    }
    const drawn = await initials;
    if (drawn) {
      note('initials_fallback', key);
      return answer('initials', drawn);
    }
    return answer('app-icon', await readFile(appIcon()));
  };
}

const appIcon = () => join(app.getAppPath(), 'assets/brand/app-icon.png');

const shortHash = (text: string) => createHash('sha256').update(text).digest('hex').slice(0, 24);

const answer = (source: NotificationAvatar['source'], png: Buffer): NotificationAvatar => ({
  source,
  dataUrl: `data:image/png;base64,${png.toString('base64')}`,
});

/** Null when it takes too long. */
function soon<T>(result: Promise<T>): Promise<T | null> {
  const { promise, resolve } = Promise.withResolvers<null>();
  const timer = setTimeout(resolve, patience, null);
  return Promise.race([result, promise]).finally(() => clearTimeout(timer));
}

/** Tells neither the address nor who calls. */
const describe = (facts: Record<string, string>) => `[incoming-call-avatar] ${JSON.stringify(facts)}`;

function note(event: string, cacheKey: string): void {
  if (!app.isPackaged) console.info(describe({ event, cacheKey }));
}

function noteFailure(event: string, cacheKey: string, error: Error): null {
  const errorCode = /^[A-Z\d_]+$/.test(error.message) ? error.message : error.name;
  console.warn(describe({ event, cacheKey, errorCode }));
  return null;
}
