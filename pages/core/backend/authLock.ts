import { NavigatorLockAcquireTimeoutError, processLock } from '@supabase/supabase-js';

export const authLockTimeout = 8_000;
export const authLockName = (storageKey: string): string => `lock:${storageKey}`;

/** The locks that this page holds or waits for, each as often as it was asked for. */
const wanted: string[] = [];
export const isAuthLockWanted = (name: string): boolean => wanted.includes(name);

/** Runs an operation while no other window of the application signs in, refreshes or signs out. */
export async function withAuthLock<T>(name: string, timeoutMs: number, operation: () => Promise<T>): Promise<T> {
  wanted.push(name);
  try {
    return await runLocked(name, timeoutMs, operation);
  } finally {
    wanted.splice(wanted.indexOf(name), 1);
  }
}

async function runLocked<T>(name: string, timeoutMs: number, operation: () => Promise<T>): Promise<T> {
  const timeout = timeoutMs >= 0 ? Math.min(timeoutMs, authLockTimeout) : authLockTimeout;
  const locks = globalThis.navigator?.locks;
  if (!locks) return processLock(name, timeout, operation);
  if (timeout === 0) {
    return locks.request(name, { ifAvailable: true }, lock => {
      if (!lock) throw lockError();
      return operation();
    });
  }
  const waiting = new AbortController();
  const timer = setTimeout(() => waiting.abort(lockError()), timeout);
  try {
    return await locks.request(name, { signal: waiting.signal }, () => {
      clearTimeout(timer);
      return operation();
    });
  } finally {
    clearTimeout(timer);
  }
}

const lockError = () => new NavigatorLockAcquireTimeoutError('Authentication operation could not acquire its lock.');
