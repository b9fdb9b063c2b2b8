import { app, type BrowserWindow } from 'electron';
import type { Updater } from '../../updates/updater.ts';
import type { ReleaseE2eDecision } from '../releaseE2eLaunch.ts';
import { runFinalE2eProbe } from './finalE2eProbe.ts';
import { runReleaseE2eProbe } from './releaseE2eProbe.ts';
import { runRuntimeSmokeProbe } from './runtimeSmokeProbe.ts';

/** Looks at an installed build whose page has loaded, in the way that its launch has asked for. */
export async function runProbe(window: BrowserWindow, decision: ReleaseE2eDecision, updater: Updater): Promise<void> {
  const { ZUVAN_RUNTIME_SMOKE, ZUVAN_FINAL_E2E, ZUVAN_RELEASE_E2E_LABEL } = process.env;
  if (ZUVAN_RUNTIME_SMOKE === '1') {
    return runRuntimeSmokeProbe(window, updater).catch(error => {
      console.error('The smoke run failed:', error);
      app.quit();
    });
  }
  if (!decision.active || !decision.ok || decision.ownerReview) return;
  const label = ZUVAN_RELEASE_E2E_LABEL?.trim() || 'online';
  const probe = ZUVAN_FINAL_E2E === '1' ? runFinalE2eProbe : runReleaseE2eProbe;
  return probe(window, label).catch(error => {
    console.error('The verification failed:', error);
    app.exit(1);
  });
}
