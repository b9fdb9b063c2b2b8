import { localPageStorage, sessionPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';

const keys = {
  volume: 'zuvan.live.watch.player-volume.v1',
  chatOpen: 'zuvan.live.watch.chat-open.v1',
  discovery: 'zuvan.live.discovery.restore.v1',
};

const toVolume = (value: number): number => Math.min(1, Math.max(0, value));

/** From 0 to 1. */
export function readWatchPlayerVolume(otherwise = 0.85): number {
  const stored = localPageStorage.read(keys.volume);
  const volume = Number(stored || Number.NaN);
  return Number.isFinite(volume) ? toVolume(volume) : otherwise;
}

export const writeWatchPlayerVolume = (volume: number): void =>
  void localPageStorage.write(keys.volume, String(toVolume(volume)));

export function readWatchChatOpen(otherwise = true): boolean {
  const stored = localPageStorage.read(keys.chatOpen);
  return stored === null ? otherwise : stored === '1' || stored === 'true';
}

export const writeWatchChatOpen = (isOpen: boolean): void =>
  void localPageStorage.write(keys.chatOpen, isOpen ? '1' : '0');

/** How Live Now looked when somebody opened a stream there. */
export interface LiveDiscoveryRestoreState {
  readonly query: string;
  readonly filter: string;
  readonly categoryFilter: string | null;
  readonly featuredOverrideId: string | null;
  readonly scrollTop: number;
}

export const saveLiveDiscoveryRestore = (state: LiveDiscoveryRestoreState): void =>
  void sessionPageStorage.writeJson(keys.discovery, state);

/** Answers it once: whoever opens Live Now later begins afresh. */
export function takeLiveDiscoveryRestore(): LiveDiscoveryRestoreState | null {
  const stored = sessionPageStorage.readJson(keys.discovery);
  sessionPageStorage.remove(keys.discovery);
  if (!isRecord(stored)) return null;
  const { query, filter, categoryFilter, featuredOverrideId, scrollTop } = stored;
  const textOr = <Absent>(value: unknown, absent: Absent) => (typeof value === 'string' ? value : absent);
  return {
    query: textOr(query, ''),
    filter: textOr(filter, 'all'),
    categoryFilter: textOr(categoryFilter, null),
    featuredOverrideId: textOr(featuredOverrideId, null),
    scrollTop: Number.isFinite(scrollTop) ? Math.max(0, Number(scrollTop)) : 0,
  };
}
