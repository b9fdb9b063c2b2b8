import { existsSync, mkdirSync, readdirSync, rmSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { SafeStorage } from 'electron';
import { isRecord, isText, isUuid } from '../contract/exchanges/reader.ts';
import { writeFileAtomically } from '../files/atomicFile.ts';
import { readPresentFile } from '../files/readPresentFile.ts';

export interface SecretProvider {
  platform: string;
  isReady(): boolean;
  storage: Pick<SafeStorage, 'isEncryptionAvailable' | 'encryptString' | 'decryptString'>;
}

export type SecretStore = ReturnType<typeof createWindowsSecretStore>;

const SECRET_KEY = /^zuvan(?:\.[a-z][a-z\d-]{0,39}){2}$/;
const MAX_SECRET_BYTES = 64 * 1024;
const SUFFIX = '.secret';

/**
 * Keeps small secrets, each in a file that only the operating system can read for the person who wrote it. Fails with
 * codes, and on other systems than Windows always.
 */
export function createWindowsSecretStore(userData: string, { platform, isReady, storage }: SecretProvider) {
  function isAvailable(): 'AVAILABLE' | 'UNAVAILABLE' {
    try {
      return platform === 'win32' && isReady() && storage.isEncryptionAvailable() ? 'AVAILABLE' : 'UNAVAILABLE';
    } catch {
      return 'UNAVAILABLE';
    }
  }

  function folderOf(accountId: string): string {
    if (isAvailable() === 'UNAVAILABLE') throw new Error('SECURE_SECRET_STORE_UNAVAILABLE');
    if (!isUuid(accountId)) throw new Error('INVALID_SECRET_ACCOUNT');
    return join(userData, 'secure-secrets-v1', accountId.toLowerCase());
  }

  function fileOf(accountId: string, key: string): string {
    const folder = folderOf(accountId);
    if (!SECRET_KEY.test(key)) throw new Error('INVALID_SECRET_KEY');
    return join(folder, key + SUFFIX);
  }

  function encrypt(text: string): Buffer {
    try {
      return storage.encryptString(text);
    } catch (cause) {
      throw new Error('SECURE_SECRET_STORE_ENCRYPT_FAILED', { cause });
    }
  }

  return {
    isAvailable,

    set(accountId: string, key: string, value: string) {
      const file = fileOf(accountId, key);
      if (!isText(value) || Buffer.byteLength(value) > MAX_SECRET_BYTES) throw new Error('INVALID_SECRET_VALUE');
      // The place is part of the secret, so that a file copied to another place tells nothing there.
      const hidden = encrypt(JSON.stringify({ accountId: accountId.toLowerCase(), key, value }));
      mkdirSync(dirname(file), { recursive: true });
      writeFileAtomically(file, hidden);
    },

    get(accountId: string, key: string): string | null {
      const hidden = readPresentFile(fileOf(accountId, key));
      if (!hidden) return null;
      try {
        const entry: unknown = JSON.parse(storage.decryptString(hidden));
        if (isRecord(entry) && entry.accountId === accountId.toLowerCase() && entry.key === key && isText(entry.value))
          return entry.value;
        throw new Error('The secret belongs to another place.');
      } catch (cause) {
        throw new Error('SECURE_SECRET_STORE_READ_FAILED', { cause });
      }
    },

    delete(accountId: string, key: string) {
      rmSync(fileOf(accountId, key), { force: true });
    },

    listMetadata(accountId: string): { key: string }[] {
      const folder = folderOf(accountId);
      if (!existsSync(folder)) return [];
      return readdirSync(folder, { withFileTypes: true })
        .filter(entry => entry.isFile() && entry.name.endsWith(SUFFIX))
        .map(entry => entry.name.slice(0, -SUFFIX.length))
        .filter(key => SECRET_KEY.test(key))
        .sort()
        .map(key => ({ key }));
    },
  };
}
