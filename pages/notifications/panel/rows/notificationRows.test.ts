import { expect, test, vi } from 'vitest';
import { bringLanguage } from '#i18n/locales/bringLanguage.ts';
import type { NotificationItem } from '../../inbox/notificationItem.ts';
import { sampleNotification } from '../../inbox/sampleNotifications.ts';
import { describeNotification, groupNotifications, listInTab, notificationTabs } from './notificationRows.ts';

const now = new Date(2026, 5, 20, 15);
const at = (day: number, hour = 0, millisecond = 0) => new Date(2026, 5, day, hour, 0, 0, millisecond).toISOString();
const read = (id: string, createdAt: string) => sampleNotification({ id, createdAt, readAt: at(20) });

test('what is unread is new; the rest lies under its day, the newest first', () => {
  const items = [
    read('midnight', at(20)),
    read('just before', at(19, 23, 3_599_999)),
    read('later today', at(20, 9)),
    read('five days ago', at(15)),
    read('a week ago', at(13)),
    read('no date', 'soon'),
    read('tomorrow', at(21)),
    sampleNotification({ id: 'old but unread', createdAt: at(1) }),
  ];
  const { groups, hasMore } = groupNotifications(items, 50, now);
  expect(hasMore).toBe(false);
  expect(groups.map(([name, found]) => [name, ...found.map(({ id }) => id)])).toEqual([
    ['new', 'old but unread'],
    ['today', 'tomorrow', 'later today', 'midnight'],
    ['yesterday', 'just before'],
    ['week', 'five days ago'],
    ['older', 'no date', 'a week ago'],
  ]);
  const few = groupNotifications(items, 2, now);
  expect([few.hasMore, few.groups.map(([name]) => name)]).toEqual([true, ['new', 'today']]);
});

test('after a day of 23 hours the one before it is still not yesterday', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const items = [read('saturday', '2026-03-28T23:30:00+01:00'), read('sunday', '2026-03-29T00:30:00+01:00')];
  const { groups } = groupNotifications(items, 50, new Date('2026-03-30T09:00:00+02:00'));
  expect(groups.map(([name, found]) => [name, ...found.map(({ id }) => id)])).toEqual([
    ['yesterday', 'sunday'],
    ['week', 'saturday'],
  ]);
  vi.unstubAllEnvs();
});

test('each entry stands in one tab beside that of all', () => {
  const kinds: Partial<NotificationItem>[] = [
    ...(['mention', 'reply', 'reaction', 'dm', 'event', 'system'] as const).map(category => ({ category })),
    { preferenceCategory: 'friend_request' },
    { localCopy: { kind: 'membership', event: 'requested', about: 'Ada' } },
    { localCopy: { kind: 'followRequest', event: 'requested', actor: 'Ada' } },
    { category: 'event', preferenceCategory: 'radio_live' },
  ];
  const items = kinds.map(kind => sampleNotification(kind));
  const held = notificationTabs.map(tab => [tab, listInTab(items, tab).length]);
  expect(Object.fromEntries(held)).toEqual({
    all: 10,
    mentions: 1,
    requests: 3,
    live: 1,
    replies: 1,
    reactions: 1,
    system: 3,
  });
});

type Said = readonly [title: string, preview: string, label: string];
test.each<[Said, Said]>([
  [
    ['Ada', 'Look at this', '#stars'],
    ['Ada', 'Look at this', '#stars'],
  ],
  [
    ['Ada', ' ada ', 'Corvela'],
    ['Ada', '', ''],
  ],
  [
    ['New in #stars', 'Two posts', '#stars'],
    ['New in #stars', 'Two posts', ''],
  ],
  [
    ['C++ (night)', 'c++ (night) · is  live now', 'C++ (night)'],
    ['C++ (night)', 'is live now', ''],
  ],
  [
    ['Ada', 'Dark Sky', 'Dark Sky'],
    ['Ada', '', 'Dark Sky'],
  ],
])('%j is said once: %j', ([title, preview, label], [shownTitle, excerpt, context]) => {
  const item = sampleNotification({ title, preview, context: { kind: 'channel', label } });
  expect(describeNotification(item, undefined, 'en')).toEqual({ title: shownTitle, excerpt, context });
});

test.each([
  ['mention', 'Ada Lovelace mentioned you', 'Ada Lovelace hat dich erwähnt'],
  ['reply', 'Ada replied to you', 'Ada hat dir geantwortet'],
  ['reaction', 'Ada reacted with 👍', 'Ada hat mit 👍 reagiert'],
  ['dm', 'Ada mentioned you', 'Ada mentioned you'],
] as const)('a %s is told in the reader’s language', async (category, title, shown) => {
  await bringLanguage('de');
  expect(describeNotification(sampleNotification({ category, title }), undefined, 'de').title).toBe(shown);
});

test.each([
  ['Shared 1 media attachment.', 'Foto oder Video'],
  ['Ada: Shared 2 media attachments.', 'Ada: Foto oder Video'],
  ['Ada: Shared attachment', 'Ada: Foto oder Video'],
  ['Ada: Voice message', 'Ada: Sprachnachricht'],
  ['Komm auf Corvela in Dark Sky: zuvan://invite/S-GocZIIFPL9', 'Komm auf Corvela in Dark Sky'],
  ['zuvan://invite/S-GocZIIFPL9', 'zuvan://invite/S-GocZIIFPL9'],
])('“%s” is told in the reader’s language: “%s”', async (preview, shown) => {
  await bringLanguage('de');
  const item = sampleNotification({ category: 'dm', title: 'Walks', preview });
  expect(describeNotification(item, undefined, 'de').excerpt).toBe(shown);
});
