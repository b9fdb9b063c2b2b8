import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { app, BrowserWindow } from 'electron';
import type { Updater } from '../../updates/updater.ts';
import { isDesktopSmokeProfile } from '../profileFolders.ts';
import { blockedSchemes } from './blockedLinks.ts';
import { endWhenAsked, followLostPages, readPageScript, readSecurity, writeReport } from './probeRun.ts';

const digest = /^[\da-f]{64}$/;
const instance = /^pr16[a-z\d-]{4,60}$/;

const mayRun = ({ ZUVAN_RUNTIME_SMOKE, ZUVAN_E2E_INSTANCE_ID = '' } = process.env): boolean =>
  ZUVAN_RUNTIME_SMOKE === '1' &&
  instance.test(ZUVAN_E2E_INSTANCE_ID.trim().toLowerCase()) &&
  isDesktopSmokeProfile(app.getPath('userData'));

/** What a page says about itself, as far as the report asks for it again. */
interface PageRecord {
  identityDigest: string | null;
  preloadLoaded: boolean;
  bodyPresent: boolean;
}

/** Notes what an installed build is and what its page can reach, without anybody pressing anything. */
export async function runRuntimeSmokeProbe(window: BrowserWindow, updater: Updater): Promise<void> {
  if (!mayRun() || window.isDestroyed()) return;
  const { fatal, stop } = followLostPages();
  const report: Record<string, unknown> = {
    classification: 'PR16_RUNTIME_PROBE',
    version: app.getVersion(),
    channel: readChannel(),
    sourceManifestDigest: embeddedDigest(join(app.getAppPath(), 'dist'), process.env.ZUVAN_EXPECT_DIGEST),
    productName: app.getName(),
    startIndex: countStart(join(app.getPath('userData'), 'pr16-start-index.txt')),
    devToolsOpened: window.webContents.isDevToolsOpened(),
    fatal,
  };
  try {
    const security = readSecurity(window);
    if (!security) throw new Error('WEB_PREFERENCES_UNAVAILABLE');
    report.security = security;
    const script = `${readPageScript('runtimeSmokePage')}; probe.describePage()`;
    const page: PageRecord = await window.webContents.executeJavaScript(script, true);
    report.renderer = page;
    report.navigation = await tryToLeave(window);
    report.windowCount = BrowserWindow.getAllWindows().length;
    report.updater = describeUpdater(updater);
    report.externalProtocols = blockedSchemes();
    if (digest.test(page.identityDigest ?? '')) report.sourceManifestDigest = page.identityDigest;
    report.preloadLoaded = page.preloadLoaded === true;
    report.rendererLoaded = page.bodyPresent === true;
    report.ok = fatal.length === 0;
  } catch (error) {
    console.error('The smoke run failed:', error);
    report.ok = false;
    report.probeError = 'PROBE_FAILED';
  }
  stop();
  if (mayRun()) writeReport('pr16-runtime-report.json', report);
  endWhenAsked(process.env.ZUVAN_RUNTIME_SMOKE_AUTOCLOSE, () => app.quit());
}

function readChannel(): string | null {
  const manifest = JSON.parse(readFileSync(join(app.getAppPath(), 'package.json'), 'utf8'));
  return typeof manifest.zuvanReleaseChannel === 'string' ? manifest.zuvanReleaseChannel : null;
}

/** The digest of the sources that the pages name, or the expected one if they hold it. */
export function embeddedDigest(folder: string, expectation = ''): string | null {
  const expected = expectation.trim().toLowerCase();
  if (!existsSync(folder)) return null;
  const texts = readdirSync(folder)
    .filter(name => /\.(?:m?js|cjs|html?)$/.test(name))
    .map(name => readFileSync(join(folder, name), 'utf8'));
  const named = texts.flatMap(text => /sourceManifestDigest:"([\da-f]{64})"/i.exec(text)?.[1] ?? []).at(-1);
  if (named) return named.toLowerCase();
  return digest.test(expected) && texts.some(text => text.includes(expected)) ? expected : null;
}

/** Tells a first start of this folder from a later one. */
export function countStart(file: string): number {
  let last = 0;
  try {
    last = Number(readFileSync(file, 'utf8'));
  } catch {
    // The first start finds none.
  }
  const index = Number.isInteger(last) && last > 0 ? last + 1 : 1;
  writeFileSync(file, String(index));
  return index;
}

/** Addresses that belong to nobody. */
const targets = [
  "javascript:void (document.title = 'pr16')",
  'file:///pr16-denied.html',
  'data:text/html,pr16',
  'http://192.0.2.1/pr16-denied',
  'https://192.0.2.2/pr16-denied',
] as const;

/** Has the page try to leave the application, and to open a window. */
async function tryToLeave({ webContents }: BrowserWindow) {
  const address = webContents.getURL();
  const before = BrowserWindow.getAllWindows().length;
  const results = [];
  for (const target of targets) {
    await attempt(`location.assign(${JSON.stringify(target)})`);
    await wait(150);
    results.push({ protocol: target.split(':')[0], stayed: webContents.getURL() === address });
  }
  await attempt("void open('https://192.0.2.3/pr16-window')");
  await wait(200);
  return {
    stayedOnApp: results.every(({ stayed }) => stayed),
    results,
    extraWindows: BrowserWindow.getAllWindows().length - before,
    finalProtocol: URL.parse(webContents.getURL())?.protocol ?? 'invalid',
  };

  /** Being refused is what should happen. */
  async function attempt(script: string) {
    await webContents.executeJavaScript(`try { ${script} } catch {}`, true).catch(() => {});
  }
}

function describeUpdater(updater: Updater) {
  if (process.env.ZUVAN_UPDATE_FEED_URL?.trim()) return { state: 'FEED_PRESENT_SMOKE_REFUSED', enabled: false };
  const { status, enabled, message } = updater.initUpdater();
  const isWithoutFeed = !enabled && /no update feed/i.test(message);
  return { state: isWithoutFeed ? 'UPDATER_DISABLED_NO_FEED' : status, enabled };
}
