import { localPageStorage } from '../../storage/pageStorage.ts';
import { isRecord } from '../../values/isRecord.ts';
import { warn } from './warn.ts';

/** How far the last run came. Whoever finds another run's "running" or "stable" knows that it never ended properly. */
export interface CrashRuntimeState {
  sessionId: string;
  status: 'running' | 'stable' | 'clean_shutdown';
  updatedAt: string;
}

const storageKey = 'zuvan:crash-recovery:runtime-state';

export function readRuntimeState(): CrashRuntimeState | null {
  const stored = localPageStorage.readJson(storageKey);
  if (!isRecord(stored)) return null;
  const { sessionId, status, updatedAt } = stored;
  if (typeof sessionId !== 'string' || typeof updatedAt !== 'string' || !sessionId || !updatedAt) return null;
  const isKnown = status === 'running' || status === 'stable' || status === 'clean_shutdown';
  return isKnown ? { sessionId, status, updatedAt } : null;
}

export function writeRuntimeState(status: CrashRuntimeState['status']): void {
  const previous = status === 'running' ? null : readRuntimeState();
  const sessionId = previous?.sessionId ?? `runtime-${Date.now()}-${Math.random().toString(36).slice(2)}`;
  const isStored = localPageStorage.writeJson(storageKey, { sessionId, status, updatedAt: new Date().toISOString() });
  if (!isStored) warn('Crash recovery runtime state could not be persisted.', { status });
}
