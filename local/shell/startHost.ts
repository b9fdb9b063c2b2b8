import { fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { connectDesktop } from './testing/desktopChannel.ts';

export interface HostLaunch {
  /** The person's own data: two folders are two people. Without one, the run gets a new folder that goes with it. */
  userData?: string;
  /** Without windows on the screen, though there is one. */
  unseen?: boolean;
  parameters?: string[];
  /** The host believes that it was installed. */
  packaged?: boolean;
  /** The host believes that it runs there. */
  platform?: NodeJS.Platform;
  environment?: NodeJS.ProcessEnv;
  /** What the host prints is left to whoever reads it from its process. */
  silent?: boolean;
}

/** Runs a host's entry script on the stand-in for Electron. The host ends with this process, however that ends. */
export function startHost(entry: string, launch: HostLaunch) {
  const { userData, unseen, packaged, platform, parameters = [], environment, silent } = launch;
  const folder = userData ? resolve(userData) : mkdtempSync(join(tmpdir(), 'corvela-'));
  const host = fork(entry, [`--user-data-dir=${folder}`, ...parameters], {
    silent,
    execArgv: ['--import', `${import.meta.dirname}/register.ts`],
    env: {
      // Otherwise each start compiles the stand-in anew, which takes longer than all else that the host does.
      NODE_COMPILE_CACHE: join(tmpdir(), 'corvela-compiled'),
      ...process.env,
      ...(unseen && { DISPLAY: '' }),
      ...(packaged && { SHELL_PACKAGED: '1' }),
      ...(platform && { SHELL_PLATFORM: platform }),
      ...environment,
    },
  });
  const ended = once(host, 'exit').then(([code]) => {
    if (!userData) rmSync(folder, { recursive: true, force: true });
    return Number(code ?? 1);
  });
  const desktop = connectDesktop(host);
  const connect = async () => chromium.connectOverCDP(await desktop.debuggerAddress(), { noDefaults: true });
  let browser: Promise<Browser> | undefined;

  return {
    process: host,
    ended,
    /** What a person sees and does around the application's windows. */
    desktop,
    /** The page of a window, as soon as one with a matching address is there. */
    async page(matches: (url: string) => boolean = url => /^(https?|file):/.test(url)): Promise<Page> {
      browser ??= connect();
      const [context] = (await browser).contexts();
      if (!context) throw new Error('The browser has no pages.');
      return new Promise(found => {
        const look = (page: Page) => {
          if (matches(page.url())) found(page);
          else page.on('framenavigated', () => matches(page.url()) && found(page));
        };
        context.on('page', look);
        context.pages().forEach(look);
      });
    },
    /** Ends the host and its browser, which are one program in Electron, at the same moment. */
    async kill() {
      browser ??= connect();
      const session = await (await browser).newBrowserCDPSession();
      const { processInfo } = await session.send('SystemInfo.getProcessInfo');
      const { id } = processInfo.find(({ type }) => type === 'browser')!;
      host.kill('SIGKILL');
      process.kill(id, 'SIGKILL');
      await ended;
    },
    async stop() {
      host.kill();
      const impatience = setTimeout(() => host.kill('SIGKILL'), 30_000);
      await ended;
      clearTimeout(impatience);
    },
  };
}
