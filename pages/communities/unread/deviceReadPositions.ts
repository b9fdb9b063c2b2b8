import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { kept } from '#shell/kernel/kept.ts';

export interface ReadMessage {
  readonly messageId: string;
  /** Its place in the channel. */
  readonly sequence: number;
}

const storageKey = 'zuvan.channelsRead.v1';
const mostChannels = 500;

/** How far one person has read channels, for a backend that doesn't store it. It belongs to this device. */
export function createDeviceReadPositions(userId: string, storage: PageStorage = localPageStorage) {
  const ownKey = `${storageKey}.${userId}`;
  // Another window may have stored some meanwhile, so nothing is held here.
  const read = (): Readonly<Record<string, unknown>> => {
    const stored = storage.readJson(ownKey);
    return isRecord(stored) ? stored : {};
  };
  const toReadMessage = (entry: unknown): ReadMessage | undefined =>
    isRecord(entry) && typeof entry.messageId === 'string' && typeof entry.sequence === 'number'
      ? { messageId: entry.messageId, sequence: entry.sequence }
      : undefined;

  return {
    list: (channelIds: readonly string[]): ReadonlyMap<string, ReadMessage> => {
      const stored = read();
      return new Map(
        channelIds.flatMap(id => {
          const known = toReadMessage(stored[id]);
          return known ? [[id, known]] : [];
        }),
      );
    },
    /** Never goes back: an older window must not bring back what was read in another. */
    keep(channelId: string, message: ReadMessage): void {
      const { [channelId]: before, ...others } = read();
      if ((toReadMessage(before)?.sequence ?? -1) >= message.sequence) return;
      // The channel read last stands last.
      const all = [...Object.entries(others), [channelId, message] as const];
      storage.writeJson(ownKey, Object.fromEntries(all.slice(-mostChannels)));
    },
  };
}

export type DeviceReadPositions = ReturnType<typeof createDeviceReadPositions>;

export const deviceReadPositions = kept('deviceReadPositions', ({ userId }) => createDeviceReadPositions(userId));
