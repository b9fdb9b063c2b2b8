import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';

const mostStreams = 20;

/**
 * By stream, the id of a gift of which nobody knows whether it has arrived. The next try bears the same, also from a dialog
 * that was closed and opened again, and after a restart: gifts can't be taken back, so nobody may give twice without
 * wanting it.
 */
export const unclearGifts = kept('unclearGifts', ({ userId }) => {
  const key = `zuvan.live.unclear-gifts.v1:${userId}`;
  function read(): Record<string, unknown> {
    const stored = localPageStorage.readJson(key);
    return isRecord(stored) ? stored : {};
  }
  return {
    /** The id for the next gift in this stream. */
    findId(sessionId: string): string {
      const { [sessionId]: id } = read();
      return typeof id === 'string' ? id : `gift-${crypto.randomUUID()}`;
    },
    note(sessionId: string, id: string): void {
      const { [sessionId]: _, ...others } = read();
      const latest = [...Object.entries(others), [sessionId, id]].slice(-mostStreams);
      localPageStorage.writeJson(key, Object.fromEntries(latest));
    },
    forget(sessionId: string): void {
      const { [sessionId]: _, ...others } = read();
      if (Object.keys(others).length) localPageStorage.writeJson(key, others);
      else localPageStorage.remove(key);
    },
  };
});
