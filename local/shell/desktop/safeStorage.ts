/*
 * Encrypts text with AES-256-GCM, under a key that is made at first use and kept in the user's
 * data folder. Both directions read that file anew on each call, so after a change of userData,
 * texts from before no longer decrypt.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { SafeStorage } from 'electron';
import { app } from '../application/app.ts';
import { nameGaps } from '../namedGaps.ts';

/** The system's key store is a file here: it keeps secrets out of sight, not out of reach. */
function key(): Buffer {
  const file = join(app.getPath('userData'), 'Chromium', 'secret-key');
  if (!existsSync(file)) {
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, randomBytes(32), { mode: 0o600 });
  }
  return readFileSync(file);
}

const header = Buffer.from('v10');

export const safeStorage = nameGaps('safeStorage', {
  isEncryptionAvailable: () => app.isReady(),
  encryptString(text: string) {
    // GCM needs a new start value for each text under the same key; a repeated one would break its
    // protection.
    const start = randomBytes(12);
    const cipher = createCipheriv('aes-256-gcm', key(), start);
    const hidden = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
    // The order is fixed, because decryptString cuts by position: header 0 to 2, start 3 to 14,
    // tag 15 to 30, then the text. 'token' becomes 3 + 12 + 16 + 5 = 36 bytes.
    return Buffer.concat([header, start, cipher.getAuthTag(), hidden]);
  },
  decryptString(hidden: Buffer) {
    if (!hidden.subarray(0, 3).equals(header))
      throw new Error('Error while decrypting the ciphertext provided to safeStorage.decryptString.');
    const decipher = createDecipheriv('aes-256-gcm', key(), hidden.subarray(3, 15));
    // The tag must be set before final, which throws if the key or the bytes don't match it.
    decipher.setAuthTag(hidden.subarray(15, 31));
    return Buffer.concat([decipher.update(hidden.subarray(31)), decipher.final()]).toString('utf8');
  },
} satisfies Partial<SafeStorage>);
