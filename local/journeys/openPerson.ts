import type { Page } from 'playwright-core';
import { getAuthStorageKey } from '../../pages/core/backend/authStorageKey.ts';
import type { Backend } from '../backend/core/startBackend.ts';
import { runApplication } from '../shell/runApplication.ts';

interface Account {
  email: string;
  password: string;
}

/** One person at the application, with a host, a window and data of their own. */
export interface Person extends Account {
  name: string;
  /** The main window. It's another one after a restart. */
  readonly page: Page;
  /** What surrounds the windows: the tray, notifications, dialogs. */
  readonly desktop: Awaited<ReturnType<typeof runApplication>>['desktop'];
  /** Ends the application and starts it again with the same data. */
  restart(): Promise<void>;
  close(): Promise<void>;
}

interface Start {
  name: string;
  account: Account;
  signedIn: boolean;
  backend: Backend;
  pages: string;
  userData: string;
}

export async function openPerson({ name, account, signedIn, backend, pages, userData }: Start): Promise<Person> {
  let running = await open();
  if (signedIn) await signIn(running.page, backend, account);

  async function open() {
    const application = await runApplication({ pages, userData, unseen: true });
    const page = await application.page(url => url.startsWith(pages));
    page.setDefaultTimeout(10_000);
    return { ...application, page };
  }

  return {
    name,
    ...account,
    get page() {
      return running.page;
    },
    get desktop() {
      return running.desktop;
    },
    async restart() {
      await running.stop();
      running = await open();
    },
    close: () => running.stop(),
  };
}

/** Leaves the session where the application takes it over, so that only the tests of signing in have to type. */
async function signIn(page: Page, backend: Backend, account: Account) {
  const reply = await fetch(`${backend.address}/auth/v1/token?grant_type=password`, {
    method: 'POST',
    headers: { apikey: backend.publicKey, 'content-type': 'application/json' },
    body: JSON.stringify(account),
  });
  if (!reply.ok) throw new Error(`${account.email} can't sign in: ${await reply.text()}`);
  const entry = [getAuthStorageKey(backend.address), await reply.text()] as const;
  await page.evaluate(([key, session]) => localStorage.setItem(key, session), entry);
  await page.reload();
}
