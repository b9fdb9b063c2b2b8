/*
 * Keeps one session in memory along with the page that lent it. Publishing checks the value, makes
 * the page the owner and tells the listener if the session differs. The session goes when its
 * owner is destroyed or null is published, and reading hides it once it has expired.
 */
import type { WebContents } from 'electron';
import type { CompanionSession } from '../contract/bridge.ts';
import { isRecord, isText } from '../contract/exchanges/reader.ts';
import { isAccessToken } from './accessToken.ts';

const longestToken = 16 * 1024;

/** Lends the main window's session to companion windows, for as long as its page is there. Nothing is ever stored. */
export function createCompanionSessionRelay(notifySessionChanged: () => void) {
  let held: CompanionSession | null = null;
  let owner: WebContents | null = null;

  function replace(session: CompanionSession | null) {
    // Comparing as text works because `readSession` builds its objects with the same order of
    // keys.
    if (JSON.stringify(session) === JSON.stringify(held)) return;
    held = session;
    notifySessionChanged();
  }

  function takeOwner(page: WebContents) {
    if (page === owner) return;
    owner = page;
    // The listener stays with a page that lost its ownership, so it has to check before it clears
    // what another page has lent.
    page.once('destroyed', () => {
      if (page !== owner) return;
      owner = null;
      replace(null);
    });
  }

  return {
    /** Null ends the lending. False for what is no session. */
    publish(page: WebContents, value: unknown): boolean {
      const session = readSession(value);
      if (!session && value !== null) return false;
      if (session) takeOwner(page);
      replace(session);
      return true;
    },
    // No timer runs: an expired session is still held but no longer handed out.
    read: (): CompanionSession | null => (held && isCurrent(held.expiresAt) ? held : null),
  };
}

const isCurrent = (expiresAt: number) => expiresAt > Date.now() / 1000;

/**
 * Copies three fields, so whatever else a page sends, such as a refresh token, isn't kept.
 */
function readSession(value: unknown): CompanionSession | null {
  if (!isRecord(value)) return null;
  const { accessToken, userId, expiresAt } = value;
  return isAccessToken(accessToken, longestToken) &&
    isText(userId) &&
    /^[\da-f-]{36}$/i.test(userId) &&
    Number.isSafeInteger(expiresAt) &&
    isCurrent(Number(expiresAt))
    ? { accessToken, userId, expiresAt: Number(expiresAt) }
    : null;
}
