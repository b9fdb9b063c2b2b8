import type { UiLanguageCode } from '#contract/languages.ts';
import { keysOf } from '#core/values/keysOf.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import type { NotificationItem, RenderedNotificationCopy } from '../../inbox/notificationItem.ts';
import { writePreview } from '../../inbox/writePreview.ts';
import { translateNoticeTitle } from '../../toasts/noticeTitles.ts';

const liveCategories: readonly unknown[] = ['followed_user_live', 'followed_publisher_live', 'radio_live'];

/** What a tab of its own holds. Each entry stands in one of them, so that the numbers beside them add up. */
const ownTabs = {
  mentions: ({ category }) => category === 'mention',
  requests: ({ preferenceCategory, localCopy }) =>
    preferenceCategory === 'friend_request' ||
    (localCopy !== undefined && 'event' in localCopy && localCopy.event === 'requested'),
  live: ({ preferenceCategory }) => liveCategories.includes(preferenceCategory),
  replies: ({ category }) => category === 'reply',
  reactions: ({ category }) => category === 'reaction',
} satisfies Record<string, (item: NotificationItem) => boolean>;

const tabs = {
  all: () => true,
  ...ownTabs,
  system: (item: NotificationItem) => !Object.values(ownTabs).some(holds => holds(item)),
};

export type NotificationTab = keyof typeof tabs;

export const notificationTabs = keysOf(tabs);

export const listInTab = (items: readonly NotificationItem[], tab: NotificationTab) => items.filter(tabs[tab]);

const groupNames = ['new', 'today', 'yesterday', 'week', 'older'] as const;
export type NotificationGroup = readonly [name: (typeof groupNames)[number], items: readonly NotificationItem[]];

/** The first `budget` entries under the day they belong to. Whatever is unread counts as new, however old it is. */
export function groupNotifications(
  items: readonly NotificationItem[],
  budget: number,
  now = new Date(),
): { groups: readonly NotificationGroup[]; hasMore: boolean } {
  // By the date: when clocks change, a day has 23 or 25 hours.
  const dayBefore = (days: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() - days).getTime();
  const groupOf = ({ readAt, createdAt }: NotificationItem) => {
    const created = Date.parse(createdAt);
    if (!readAt) return 'new';
    if (created >= dayBefore(0)) return 'today';
    if (created >= dayBefore(1)) return 'yesterday';
    return created >= dayBefore(6) ? 'week' : 'older';
  };
  const found = Map.groupBy(items, groupOf);
  let left = budget;
  const groups = groupNames.flatMap((name): NotificationGroup[] => {
    const sorted = (found.get(name) ?? []).toSorted((one, other) => (one.createdAt < other.createdAt ? 1 : -1));
    const shown = sorted.slice(0, left);
    left -= shown.length;
    return shown.length ? [[name, shown]] : [];
  });
  return { groups, hasMore: items.length > budget };
}

/** For whatever has no icon of its own. */
export function iconOf({ category, preferenceCategory }: NotificationItem): IconName {
  if (liveCategories.includes(preferenceCategory)) return 'live';
  if (preferenceCategory === 'friend_request' || preferenceCategory === 'friend_acceptance') return 'users';
  if (preferenceCategory === 'community_announcement') return 'megaphone';
  if (preferenceCategory === 'message') return 'hash';
  const icons = { mention: 'bell', reply: 'reply', reaction: 'smile', dm: 'inbox', event: 'users', system: 'settings' };
  return icons[category] as IconName;
}

/** The texts of an entry without saying anything twice. */
export function describeNotification(
  { category, title: storedTitle, preview: storedPreview, context: { label: storedLabel } }: NotificationItem,
  copy: RenderedNotificationCopy | undefined,
  locale: UiLanguageCode,
): { title: string; excerpt: string; context: string } {
  const title = copy?.title || translateNoticeTitle(locale, category, storedTitle);
  const preview = writePreview((copy?.preview || storedPreview).trim(), locale);
  const given = copy?.context || storedLabel;
  const label = given === 'Corvela' ? '' : given;

  const plain = (text: string) => text.trim().toLowerCase();
  const holds = (text: string, part: string) => part !== '' && plain(text).includes(plain(part));
  let excerpt = preview;
  if (plain(preview) === plain(title) || (label && preview === label)) excerpt = '';
  else if (label && title === label && holds(preview, label)) excerpt = without(preview, label);
  return { title, excerpt, context: holds(title, label) || holds(excerpt, label) ? '' : label };
}

const without = (text: string, part: string) =>
  text
    .replaceAll(new RegExp(part.replaceAll(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'gi'), '')
    .replaceAll(/\s+/g, ' ')
    .replaceAll(/^[ ·,.-]+|[ ·,.-]+$/g, '');
