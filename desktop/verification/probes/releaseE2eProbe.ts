import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { app, type BrowserWindow } from 'electron';
import { isReleaseE2eProfile } from '../profileFolders.ts';
import { releaseE2eDestinations } from '../releaseE2eDestinations.ts';
import { describeFault, endWhenAsked, followLostPages, readPageScript, readSecurity, writeReport } from './probeRun.ts';

const mayRun = ({ ZUVAN_RELEASE_E2E_MODE, ZUVAN_RUNTIME_SMOKE } = process.env): boolean =>
  ZUVAN_RELEASE_E2E_MODE === '1' && ZUVAN_RUNTIME_SMOKE !== '1' && isReleaseE2eProfile(app.getPath('userData'));

/** Leads an installed build from its first start to the workspace, and notes what people would see. */
export async function runReleaseE2eProbe(window: BrowserWindow, label: string): Promise<void> {
  if (!mayRun() || window.isDestroyed()) return;
  if (!window.isVisible()) window.show();
  const { fatal, stop } = followLostPages();
  const report: Record<string, unknown> = {
    classification: 'PR17_AUTOMATED_E2E_PROBE',
    label,
    version: app.getVersion(),
    devToolsOpened: window.webContents.isDevToolsOpened(),
    bounds: window.getBounds(),
    fatal,
    security: readSecurity(window),
  };
  const takePicture = async (name: string) => {
    const picture = await window.webContents.capturePage();
    writeFileSync(join(app.getPath('userData'), name), picture.toPNG());
    return name;
  };
  try {
    await wait(500);
    report.screenshot = await takePicture(`pr17-${label}.png`);
    const script = `${readPageScript('releaseE2ePage')}; probe.walkRelease()`;
    const page = await window.webContents.executeJavaScript(script, true);
    report.page = page;
    if (!window.isDestroyed()) await takePicture(`pr17-${label}-after.png`);
    report.destinations = releaseE2eDestinations();
    report.ok = fatal.length === 0 && page.bodyPresent === true;
  } catch (error) {
    Object.assign(report, { ok: false, probeError: 'PROBE_FAILED', probeDetail: describeFault(error) });
    report.destinations = releaseE2eDestinations();
  }
  stop();
  if (mayRun()) writeReport('pr17-e2e-report.json', report);
  endWhenAsked(process.env.ZUVAN_RELEASE_E2E_AUTOCLOSE, () => app.exit(report.ok === true ? 0 : 1));
}
