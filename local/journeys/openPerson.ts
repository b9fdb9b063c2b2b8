import { chromium, type Page } from 'playwright-core';
import { vi } from 'vitest';
import { freePort } from '../shell/freePort.ts';
import { runApplication } from '../shell/runApplication.ts';

/** One person at the application: a host and a window of their own. */
export interface Person {
  name: string;
  /** The main window. It's another one after a restart. */
  readonly page: Page;
  /** Ends the application and starts it again with the same data. */
  restart(): Promise<void>;
  close(): Promise<void>;
}

async function start(pages: string, userData: string) {
  const debugPort = String(await freePort());
  const application = await runApplication({ pages, userData, debugPort, unseen: true });
  const page = await vi.waitFor(
    async () => {
      const browser = await chromium.connectOverCDP(`http://127.0.0.1:${debugPort}`);
      const found = browser.contexts().flatMap(context => context.pages());
      return found.find(page => page.url().startsWith(pages)) ?? Promise.reject(new Error('No window yet.'));
    },
    { timeout: 20_000, interval: 50 },
  );
  page.setDefaultTimeout(10_000);
  return { page, stop: application.stop };
}

export async function openPerson(name: string, pages: string, userData: string): Promise<Person> {
  let running = await start(pages, userData);
  return {
    name,
    get page() {
      return running.page;
    },
    async restart() {
      await running.stop();
      running = await start(pages, userData);
    },
    close: () => running.stop(),
  };
}
