import { localPageStorage } from '../../storage/pageStorage.ts';
import { isRecord } from '../../values/isRecord.ts';
import type { CrashRecord } from '../crashRecoveryStore.ts';
import { warn } from './warn.ts';

const crashKey = 'zuvan:last-renderer-crash';
const dismissedKey = 'zuvan:crash-recovery:dismissed';

/** Earlier versions stored texts and diagnostics of their own; they are gone once anybody has looked. */
export function readCrash(): CrashRecord | null {
  const stored = localPageStorage.readJson(crashKey);
  if (!isRecord(stored)) return null;
  const { timestamp, errorName, userMessage, logId, suspectedUncleanShutdown } = stored;
  if (![timestamp, errorName, userMessage, logId].every(isFilled)) return null;
  const record = describe(String(timestamp), String(logId), suspectedUncleanShutdown === true ? null : errorName);
  const isCurrent = errorName === record.errorName && userMessage === record.userMessage && !('diagnostics' in stored);
  if (!isCurrent) store(record);
  return record;
}

/** Null for the error when the last run merely never came to an end. */
export function writeCrash(errorName: unknown, logId: string): CrashRecord {
  const record = describe(new Date().toISOString(), logId, errorName);
  store(record);
  return record;
}

export function clearCrash(): void {
  const isCleared = [localPageStorage.remove(crashKey), localPageStorage.remove(dismissedKey)];
  if (isCleared.includes(false)) warn('Crash recovery record could not be cleared.');
}

export const isDismissed = (crash: CrashRecord): boolean => localPageStorage.read(dismissedKey) === markerOf(crash);

export function dismiss(crash: CrashRecord): void {
  const isStored = localPageStorage.write(dismissedKey, markerOf(crash));
  if (!isStored) warn('Crash recovery prompt dismissal could not be persisted.');
}

export function forgetDismissal(): void {
  if (!localPageStorage.remove(dismissedKey)) warn('Crash recovery prompt dismissal state could not be reset.');
}

function describe(timestamp: string, logId: string, errorName: unknown): CrashRecord {
  return errorName === null
    ? {
        timestamp,
        errorName: 'UncleanShutdownPlaceholder',
        userMessage: 'Corvela may not have closed cleanly last time. You can continue normally or start in Safe Mode.',
        logId,
        suspectedUncleanShutdown: true,
      }
    : {
        timestamp,
        errorName: sanitizeErrorName(errorName),
        userMessage: 'Corvela could not finish starting.',
        logId,
      };
}

function store(record: CrashRecord): void {
  if (!localPageStorage.writeJson(crashKey, record)) warn('Crash recovery record could not be persisted.');
}

const markerOf = ({ timestamp, logId }: CrashRecord) => `${timestamp}:${logId}`;

const isFilled = (value: unknown) => typeof value === 'string' && value !== '';

/** Anybody can name an error anything, so only what looks like an error's class passes. */
const sanitizeErrorName = (name: unknown) =>
  typeof name === 'string' && /^[A-Za-z]{0,60}(Error|Exception)$/.test(name) ? name : 'Error';
