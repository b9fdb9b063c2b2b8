import { beforeAll, expect, test } from 'vitest';
import { feature as accountNotices } from '#account/notices.feature.ts';
import { feature as audioNotices } from '#audio/notices.feature.ts';
import { feature as businessNotices } from '#business/notices.feature.ts';
import { feature as communityNotices } from '#communities/notices.feature.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import { bringLanguage } from '#i18n/locales/bringLanguage.ts';
import { feature as peopleNotices } from '#people/notices.feature.ts';
import { joinFeatures } from '#shell/kernel/featureSet.ts';
import { feature as callNotices } from '#voice/notices.feature.ts';
import { renderLocalNotificationCopy } from '../localNotificationCopy.ts';
import type { NotificationRecord } from '../notificationRecord.ts';
import { mapNotificationRow } from './mapNotificationRow.ts';

const features = joinFeatures([
  accountNotices,
  audioNotices,
  businessNotices,
  callNotices,
  communityNotices,
  peopleNotices,
]);
const row: NotificationRecord = {
  id: '1',
  category: 'system',
  title: '',
  preview: '',
  actor_id: null,
  context_kind: 'system',
  context_label: '',
  community_id: null,
  channel_id: null,
  message_id: null,
  user_id: null,
  created_at: '2026-12-28T15:00:00Z',
  read_at: null,
};

function say(changes: Partial<NotificationRecord>, language: UiLanguageCode = 'de') {
  const { localCopy } = mapNotificationRow(features, { ...row, ...changes });
  return renderLocalNotificationCopy(features, localCopy!, language);
}

beforeAll(() => bringLanguage('de'));

test('whoever comes to an event reads where people meet now', async () => {
  const safe_metadata = { starts_at: '2027-01-02T09:00:00Z', venue: 'Railway station' };
  const said = await say({ category: 'event', title: 'Hike', source_event_id: 'event-relocated:1', safe_metadata });
  expect(said.preview).toBe('Neuer Treffpunkt: Railway station');
});

test('whoever wanted to be reminded reads so in their language, also where the backend names no time', async () => {
  const reminder = { category: 'event', title: 'Kettles', preview: 'This stream begins soon.' } as const;
  const said = await say({ ...reminder, source_event_id: 'event-reminder:1' });
  expect(said).toMatchObject({ title: 'Kettles', preview: 'Beginnt bald' });
});

test('whoever is told of a decision reads what was decided, also where the backend names no business', async () => {
  const lamp = { title: 'Desk lamp', resource_id: 'lamp', source_event_id: 'product-review-approved:1' };
  expect(await say({ ...lamp, safe_metadata: {} }, 'en')).toMatchObject({
    title: 'Desk lamp',
    preview: expect.stringMatching(/approved/i),
  });
});

test('an invitation to a whole day names its date also to those further west', async () => {
  const safe_metadata = { starts_at: '2099-07-02T21:00:00Z', time_zone: 'Europe/Istanbul' };
  const said = await say({ category: 'event', source_event_id: 'event-invited:1', safe_metadata }, 'en');
  expect(said.preview).toBe('You’re invited: Friday, Jul 3, 2099');
});

const until = '2026-12-31T22:58:00Z';

test.each([
  ['timedOut', { until, reason: 'Too loud' }, /^You can read along, but not write, until .+\. Too loud$/],
  ['timedOut', {}, /^You can read along for now, but not write\.$/],
  ['removed', { reason: 'Too loud' }, /^You were removed: Too loud$/],
  ['removed', {}, /^You were removed$/],
  ['banned', {}, /^You were banned$/],
])('whoever was %s with %j reads a whole sentence', async (event, safe_metadata, preview) => {
  const source_event_id = `membership-${event}:1`;
  expect((await say({ title: 'Sky', source_event_id, safe_metadata }, 'en')).preview).toMatch(preview);
});

test.each([
  ['accepted', 'Du hattest recht. Die Entscheidung wurde aufgehoben.'],
  ['denied', 'Die Entscheidung bleibt bestehen.'],
])('whoever objected to a decision reads that it was %s', async (outcome, preview) => {
  expect(await say({ source_event_id: `moderation-appeal-${outcome}:1` })).toMatchObject({ preview });
});

test.each([
  ['call:1', 'Missed video call', 'Verpasster Videoanruf'],
  ['group-call:1', 'Missed voice call', 'Verpasster Anruf'],
])('whoever missed %s reads so in their language', async (source_event_id, preview, expected) => {
  const said = await say({ category: 'dm', title: 'Ada', preview, source_event_id, context_label: 'Walks' });
  expect(said).toMatchObject({ title: 'Ada', preview: expected, context: 'Walks' });
});

test.each([
  ['Ada', 'Ada', 'Accepted your friend request.'],
  ['', 'Friend request accepted', 'A Corvela user accepted your friend request.'],
])('a new friend called “%s” is somebody only without a name', async (name, title, preview) => {
  const said = await say({ title: name, source_event_id: 'desktop:friend_request_accepted:1' }, 'en');
  expect(said).toMatchObject({ title, preview });
});

test('whoever is told of a new episode can switch that off with all of podcasts', async () => {
  const release = { title: 'Descaling', source_event_id: 'podcast-release:1' };
  expect(await say(release)).toMatchObject({ title: 'Descaling', preview: 'Eine neue Folge ist da.' });
  expect(mapNotificationRow(features, { ...row, ...release }).preferenceCategory).toBe('podcast_release');
});
