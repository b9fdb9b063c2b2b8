import type { DemoPublisher, DemoSchedule } from '../demoData.ts';
import { demoPeople } from '../mockMembers.ts';
import { timeFromNow } from './timeFromNow.ts';

const outlines = [
  {
    person: demoPeople.tom,
    accountKind: 'publisher',
    bio: 'Thirty years at sea, most of them on purpose.',
    categories: ['education'],
    next: { title: 'Knots that hold, knots that only look it', minutes: 180, tags: ['sailing', 'craft'] },
  },
  {
    person: demoPeople.selin,
    accountKind: 'creator',
    bio: 'Plays records and talks over the good parts.',
    categories: ['chat', 'watch_together'],
    next: { title: 'Friday records, requests welcome', minutes: 1_560, tags: ['music'] },
  },
  {
    person: demoPeople.ines,
    accountKind: 'creator',
    bio: 'Grows things where nobody planned any.',
    categories: ['chat', 'education'],
    next: { title: 'Harvest count: was it worth it?', minutes: 4_500, tags: ['garden'] },
  },
] as const;

export const demoSchedules: readonly DemoSchedule[] = outlines.map(({ person, accountKind, categories, next }) => ({
  id: `demo-schedule-${person.userId}`,
  publisherUserId: person.userId,
  publisherDisplayName: person.displayName,
  publisherUsername: person.username,
  publisherAvatarUrl: null,
  publisherBadgeType: accountKind,
  title: next.title,
  category: categories[0],
  languageCode: 'en',
  scheduledStartAt: timeFromNow(next.minutes),
  timezone: 'UTC',
  tags: next.tags,
}));

export const demoPublishers: readonly DemoPublisher[] = outlines.map(
  ({ person, accountKind, bio, categories, next }) => ({
    userId: person.userId,
    displayName: person.displayName,
    username: person.username,
    avatarUrl: null,
    accountKind,
    badgeType: accountKind,
    bio,
    categories,
    nextScheduleTitle: next.title,
    nextScheduleAt: timeFromNow(next.minutes),
  }),
);
