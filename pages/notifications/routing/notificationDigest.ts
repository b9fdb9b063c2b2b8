import type { NotificationSettings } from '#core/settings/settingsDocument.ts';

interface DigestItem {
  readonly communityId?: string | undefined;
  readonly channelId?: string | undefined;
  readonly createdAt: string;
  readonly unread?: boolean | undefined;
}

export interface NotificationDigestGroup<Item extends DigestItem = DigestItem> {
  readonly key: string;
  readonly communityId: string;
  readonly channelId: string;
  /** `yyyy-mm-dd` in UTC. */
  readonly date: string;
  readonly items: readonly Item[];
  readonly unreadCount: number;
}

const labels: Partial<Record<string, string>> = {
  hourly_placeholder: 'Hourly digest',
  daily_placeholder: 'Daily digest',
};

/** Plain messages that wait to be told together. Nobody delivers digests yet: they stand in the inbox. */
export const notificationDigest = {
  shouldDigestNotification: (
    { digestMode }: Pick<NotificationSettings, 'digestMode'>,
    category: string,
    isMention: boolean,
  ): boolean => digestMode !== 'off' && category === 'message' && !isMention,

  getDigestModeLabel: (mode: string): string => labels[mode] ?? 'Off',

  groupNotifications<Item extends DigestItem>(items: readonly Item[]): NotificationDigestGroup<Item>[] {
    const groups = Map.groupBy(items, item => Object.values(placeOf(item)).join(':'));
    return [...groups].map(([key, items]) => ({
      key,
      ...placeOf(items[0]!),
      items,
      unreadCount: items.filter(({ unread }) => unread).length,
    }));
  },
};

function placeOf({ communityId = 'unknown-community', channelId = 'unknown-channel', createdAt }: DigestItem) {
  const created = new Date(createdAt);
  const date = Number.isNaN(created.getTime()) ? 'unknown-date' : created.toISOString().slice(0, 10);
  return { communityId, channelId, date };
}
