import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';
import type { Shell } from '#shell/kernel/shell.ts';

const week = 7 * 24 * 3_600_000;
const beginning = 'room-ring-';

export const noticeIdOf = (inviteId: string): string => beginning + inviteId;

const isMissedRing = ({ id }: Pick<NotificationItem, 'id'>) => id.startsWith(beginning);

/** Brings back the notices about missed rings that were there before a restart, and remembers what becomes of them. */
export function keepMissedRings({ use, userId }: Pick<Shell, 'use' | 'userId'>): () => void {
  const storageKey = `zuvan.voice.missed-rings.v1:${userId}`;
  const center = use(notificationCenter);
  const stored = localPageStorage.readJson(storageKey);
  for (const notice of Array.isArray(stored) ? stored.filter(isRecent).toReversed() : []) center.add(notice);
  let known = JSON.stringify(stored ?? []);
  return center.subscribe(({ items }) => {
    const now = JSON.stringify(items.filter(isMissedRing));
    if (now !== known) localPageStorage.write(storageKey, now);
    known = now;
  });
}

function isRecent(notice: unknown): notice is NotificationItem {
  if (!isRecord(notice) || !isRecord(notice.context) || !isRecord(notice.localCopy)) return false;
  return typeof notice.id === 'string' && Date.parse(String(notice.createdAt)) > Date.now() - week;
}
