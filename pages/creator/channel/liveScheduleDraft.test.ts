import { expect, test } from 'vitest';
import {
  defaultLiveScheduleDraft,
  type LiveScheduleDraft,
  narrowDraft,
  scheduleDraftFromItem,
  validateLiveScheduleDraft,
} from './liveScheduleDraft.ts';
import { liveScheduleStatus, toBroadcasterScheduleItem } from './scheduleItem.ts';

const now = Date.parse('2030-05-01T10:59:30Z');
const inSeconds = (seconds: number) => new Date(now + seconds * 1_000);
const draft: LiveScheduleDraft = { ...defaultLiveScheduleDraft(now), title: ' Kettles ', timezone: 'UTC' };
const community = { visibility: 'community_only', communityId: 'world' };

test.each<[Partial<LiveScheduleDraft>, object]>([
  [{}, { title: 'Kettles', startsAt: '2030-05-01T11:59:00.000Z', endsAt: '2030-05-01T12:59:00.000Z' }],
  [{ title: 'x'.repeat(161) }, { title: 'x'.repeat(160) }],
  [{ description: 'one\n\ttwo' }, { description: 'one\n\ttwo' }],
  [{ minutes: 5.9 }, { endsAt: '2030-05-01T12:04:00.000Z' }],
  [{ minutes: 720 }, { endsAt: '2030-05-01T23:59:00.000Z' }],
  [community, community],
])('%o is stored as %o', (changes, stored) => {
  expect(validateLiveScheduleDraft({ ...draft, ...changes }, now)).toMatchObject({ ok: true, data: stored });
});

test.each<[Partial<LiveScheduleDraft>, string, string]>([
  [{ title: '  ', start: null }, 'TITLE_REQUIRED', 'title'],
  [{ title: 'a\tb', start: null }, 'TEXT_INVALID', 'title'],
  [{ description: 'a\0b' }, 'TEXT_INVALID', 'title'],
  [{ start: null, minutes: 1 }, 'START_INVALID', 'start'],
  [{ start: inSeconds(0), minutes: 1 }, 'START_PAST', 'start'],
  [{ minutes: 4.9, category: '' }, 'DURATION_INVALID', 'minutes'],
  [{ minutes: 721 }, 'DURATION_INVALID', 'minutes'],
  [{ minutes: null }, 'DURATION_INVALID', 'minutes'],
  [{ category: 'sports', visibility: '' }, 'CATEGORY_INVALID', 'category'],
  [{ ...community, visibility: 'secret' }, 'VISIBILITY_INVALID', 'visibility'],
  [{ ...community, communityId: null, channelId: 'stage' }, 'COMMUNITY_REQUIRED', 'communityId'],
  [{ channelId: 'stage' }, 'CHANNEL_INVALID', 'channelId'],
])('%o is refused: %s', (changes, reason, field) => {
  const answer = validateLiveScheduleDraft({ ...draft, ...changes }, now);
  expect(answer).toMatchObject({ ok: false, field, error: { code: `LIVE_SCHEDULE_${reason}` } });
});

test.each([
  [{}, 'world', community],
  [{}, undefined, { visibility: 'followers', communityId: null }],
  [{ communityId: 'moon' }, 'world', { visibility: 'community_only', communityId: 'moon' }],
  [{ visibility: 'followers' }, 'world', { visibility: 'followers', communityId: null }],
])('a plan with %o that can’t be for everyone is for those of %s', (changes, first, narrowed) => {
  expect(narrowDraft({ ...draft, ...changes }, first)).toMatchObject(narrowed);
});

test.each([
  [{ starts_at: '2030-05-01T20:00Z', ends_at: '2030-05-01T21:30Z' }, 90, 90],
  [{ starts_at: '2030-05-01T20:00Z', ends_at: '2030-05-01T20:00Z' }, null, 60],
  [{ starts_at: '2030-05-01T20:00Z', ends_at: '2030-05-01T20:02Z' }, 2, 5],
  [{ starts_at: '2030-05-01T20:00Z', estimated_duration_minutes: '45' }, 45, 45],
])('%o takes %s minutes and opens with %s', (row, known, shown) => {
  const item = toBroadcasterScheduleItem({ ...row, timezone: 'Nowhere/Else' });
  expect(item.estimatedDurationMinutes).toBe(known);
  expect(scheduleDraftFromItem(item)).toMatchObject({ minutes: shown, start: new Date(row.starts_at) });
});

test.each([
  [{ status: 'published' }, 59, 'upcoming'],
  [{ status: 'published' }, 61, 'completed'],
  [{ status: 'completed' }, -61, 'completed'],
  [{ status: 'published', live_session_id: 'stream' }, 4_000, 'live_now'],
  [{ status: 'cancelled', live_session_id: 'stream' }, 0, 'cancelled'],
])('%o %i seconds after its start is %s', (row, seconds, status) => {
  const item = toBroadcasterScheduleItem({ ...row, starts_at: inSeconds(-seconds).toISOString() });
  expect(liveScheduleStatus(item, now)).toBe(status);
});
