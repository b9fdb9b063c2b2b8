import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { createRequire } from 'node:module';
import { resolve } from 'node:path';
import { runApplication } from '../local/shell/runApplication.ts';

const { DISPLAY = '' } = process.env;
const localDisplay = /^:(\d+)/.exec(DISPLAY)?.[1];

/** Some containers name a display where there is none. */
export const hasDisplay =
  process.platform !== 'linux' || (DISPLAY !== '' && (!localDisplay || existsSync(`/tmp/.X11-unix/X${localDisplay}`)));

/**
 * Opens the built application in Electron where its program is there, else on the stand-in. Where it runs already, it is
 * only given the link.
 */
export async function openApplication(pages: string, userData: string, ...link: string[]) {
  // The stand-in needs Debian's Chromium. Elsewhere the package brings the program when asked for it.
  const useElectron = process.platform !== 'linux' || (hasDisplay && existsSync('node_modules/electron/path.txt'));
  if (!useElectron)
    return runApplication({ pages, userData, unseen: !hasDisplay, parameters: link, environment: { SAY_LINKS: '1' } });
  const program: string = createRequire(import.meta.url)('electron');
  const application = spawn(program, ['.', `--user-data-dir=${resolve(userData)}`, ...link], {
    stdio: 'inherit',
    env: { ...process.env, PAGE_ADDRESS: pages },
  });
  const ended = once(application, 'exit').then(([code]) => Number(code ?? 0));
  return {
    ended,
    async stop() {
      application.kill();
      await ended;
    },
  };
}
