import { existsSync, mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { app, type BrowserWindow, type Event, type WebContentsConsoleMessageEventParams } from 'electron';
import { isFinalE2eProfile, isReplacementScript } from '../profileFolders.ts';
import { releaseE2eDestinations } from '../releaseE2eDestinations.ts';
import { chooseWalk } from './finalWalks.ts';
import { describeFault, endWhenAsked, followLostPages, readPageScript, writeReport } from './probeRun.ts';
import { createWalkRecorder, scrubDigits } from './walkRecorder.ts';

const mostConsoleLines = 80;
const longestConsoleLine = 240;

const mayRun = (env = process.env): boolean =>
  env.ZUVAN_FINAL_E2E === '1' &&
  env.ZUVAN_RELEASE_E2E_MODE === '1' &&
  env.ZUVAN_ISOLATED_LOCAL_BUILD === '1' &&
  env.ZUVAN_RUNTIME_SMOKE !== '1' &&
  isFinalE2eProfile(app.getPath('userData'));

/** Whoever works on the script may bring another than the one that was built. */
function readSteps(replacement = process.env.ZUVAN_FINAL_E2E_PAGE): string {
  const isAccepted = replacement && isReplacementScript(replacement) && existsSync(replacement);
  return isAccepted ? readFileSync(replacement, 'utf8') : readPageScript('finalE2ePage');
}

/** Walks through the whole product in an installed build. What it writes down still needs a person who looks at it. */
export async function runFinalE2eProbe(window: BrowserWindow, label: string): Promise<void> {
  if (!mayRun() || window.isDestroyed()) return;
  const start = performance.now();
  const timeSince = () => Math.round(performance.now() - start);
  const recovery = process.env.ZUVAN_FINAL_E2E_STARTUP_RECOVERY === '1';
  const folder = join(app.getPath('userData'), 'shots');
  mkdirSync(folder, { recursive: true });
  prepare(window);
  const { fatal, stop } = followLostPages();
  const consoleLines: { level: string; message: string }[] = [];
  const noteLine = ({ level, message }: Event<WebContentsConsoleMessageEventParams>) => {
    if (consoleLines.length === mostConsoleLines) return;
    const text = message.replace(/eyJ[\w-]{8,}/g, '[jwt]').slice(0, longestConsoleLine);
    consoleLines.push({ level: String(level), message: text });
  };
  window.webContents.on('console-message', noteLine);
  const recorder = createWalkRecorder(window, readSteps, folder);
  const { surfaces, screenshots } = recorder;
  const report: Record<string, unknown> = {
    classification: 'AUTOMATED_EVIDENCE',
    label,
    recovery,
    version: app.getVersion(),
    manualUiVerification: 'MANUAL_UI_VERIFICATION_PENDING',
    ownerApproval: 'HUMAN_APPROVAL_REQUIRED',
    devToolsOpened: window.webContents.isDevToolsOpened(),
    fatal,
    consoleLines,
    screenshots,
    surfaces,
  };
  try {
    await wait(400);
    report.startupVisibleMs = timeSince();
    await chooseWalk(recovery, label)(recorder);
    report.ok = fatal.length === 0;
  } catch (error) {
    Object.assign(report, { ok: false, probeError: 'PROBE_FAILED', probeDetail: describeFault(error) });
  }
  stop();
  if (!window.isDestroyed()) window.webContents.off('console-message', noteLine);
  report.destinations = releaseE2eDestinations();
  report.sessionMs = timeSince();
  if (mayRun()) writeReport('pr124-e2e-report.json', scrubDigits(report) as object);
  endWhenAsked(process.env.ZUVAN_RELEASE_E2E_AUTOCLOSE, () => app.exit(report.ok === true ? 0 : 1));
}

/** The walk shows the same wherever it runs, and nobody's mouse disturbs it. */
function prepare(window: BrowserWindow) {
  window.webContents.setBackgroundThrottling(false);
  window.setIgnoreMouseEvents(true);
  if (!window.isVisible()) window.showInactive();
  try {
    window.setSize(1440, 900);
  } catch (error) {
    console.warn('The window keeps its size:', error);
  }
}
