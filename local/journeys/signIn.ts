import type { Page } from 'playwright-core';
import { getAuthStorageKey } from '../../pages/core/backend/authStorageKey.ts';
import type { Backend } from '../backend/core/startBackend.ts';

interface Account {
  email: string;
  password: string;
}

/** Leaves a session where the application takes it over, so that only the tests of signing in have to type. */
export async function signIn(page: Page, backend: Backend, { email, password }: Account) {
  const reply = await fetch(`${backend.address}/auth/v1/token?grant_type=password`, {
    method: 'POST',
    headers: { apikey: backend.publicKey, 'content-type': 'application/json' },
    body: JSON.stringify({ email, password }),
  });
  const session = await reply.text();
  if (!reply.ok) throw new Error(`${email} can't sign in: ${session}`);
  const entry = [getAuthStorageKey(backend.address), session] as const;
  await page.evaluate(([key, value]) => {
    const { setItem, removeItem } = Storage.prototype;
    sessionStorage.removeItem(`${key}-remembered-v1`);
    localStorage.setItem(key, value);
    // The page that is about to go knows of nobody, and must not note that any more.
    Storage.prototype.setItem = function (name, text) {
      if (!name.startsWith(key)) setItem.call(this, name, text);
    };
    Storage.prototype.removeItem = function (name) {
      if (!name.startsWith(key)) removeItem.call(this, name);
    };
  }, entry);
  await page.reload();
}
