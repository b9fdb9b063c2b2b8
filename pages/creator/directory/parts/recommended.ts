/*
 * Recommends people to follow by merging several reads into one map, keyed by user id. Publisher
 * profiles go in first, then planned streams, which also bring in people without such a profile.
 * General profiles and badges are read for everybody gathered so far and overwrite names, pictures
 * and kinds. Sorting and cutting to the limit come last, since the merged map can hold more people
 * than were asked for.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { noBackend, type ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { RecommendedPublisher, UpcomingPublisherSchedule } from '../liveNowRecords.ts';
import { readProfiles } from './readProfiles.ts';
import { readPublisherKind } from './readPublisherKind.ts';

interface PublisherRow {
  readonly user_id: string;
  readonly account_kind: string;
  readonly display_publisher_name: string | null;
  readonly bio: string | null;
  readonly categories: readonly string[] | null;
}

interface BadgeRow {
  readonly user_id: string;
  readonly badge_type: string | null;
}

/**
 * Handed in by whoever builds the list, so plans are read the same way here as in the list of
 * schedules.
 */
type ListSchedules = (limit: number) => Promise<ServiceResult<readonly UpcomingPublisherSchedule[]>>;

/**
 * What stands for a person until some read knows better. The kind and the display name are missing
 * here because both places that use this must supply them.
 */
const unknown = {
  username: '',
  avatarUrl: null,
  bio: '',
  categories: [],
  nextScheduleTitle: null,
  nextScheduleAt: null,
};

/** People who go live now and then: who has planned something comes first. What can't be read of them is left out. */
export const createPublisherList = (
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  listUpcomingSchedules: ListSchedules,
) => ({
  async listRecommendedPublishers(given = 12): Promise<ServiceResult<readonly RecommendedPublisher[]>> {
    const client = getClient();
    if (!client) return noBackend();
    // Without a fraction and between 1 and 24: 7.9 becomes 7, 0 becomes 1 and 30 becomes 24.
    const limit = Math.min(24, Math.max(1, Math.trunc(given)));
    const [profiles, planned] = await Promise.all([readPublishers(client, limit), listUpcomingSchedules(limit)]);
    // Fails just when both sources leave it with nothing to show. Profiles alone are enough, and
    // so is an answered list of plans, even an empty one.
    if (!profiles.length && !planned.ok) return planned;
    const publishers = new Map<string, RecommendedPublisher>();
    for (const row of profiles) {
      publishers.set(row.user_id, {
        ...unknown,
        userId: row.user_id,
        accountKind: row.account_kind === 'creator' ? 'creator' : 'publisher',
        displayName: row.display_publisher_name?.trim() || 'Publisher',
        bio: row.bio?.trim() ?? '',
        categories: row.categories?.filter(Boolean).slice(0, 4) ?? [],
      });
    }
    for (const schedule of planned.ok ? planned.data : []) {
      const { publisherUserId: userId, publisherName, publisherKind: accountKind } = schedule;
      const known = publishers.get(userId);
      // Plans arrive with the next one first, so the first one seen for a person stays. Of streams
      // in 90 and in 300 minutes, the one in 90 is kept.
      if (known?.nextScheduleAt) continue;
      publishers.set(userId, {
        ...(known ?? { ...unknown, userId, accountKind, displayName: publisherName || 'Publisher' }),
        avatarUrl: schedule.publisherAvatarUrl,
        nextScheduleTitle: schedule.title,
        nextScheduleAt: schedule.scheduledStartAt,
      });
    }
    // Taken after the plans were merged, so that people who merely have a plan get their name and
    // badge looked up too.
    const ids = [...publishers.keys()];
    const [people, creators] = await Promise.all([readProfiles(client, ids), readCreators(client, ids)]);
    for (const { id, display_name, username, avatar_url } of people) {
      // The ids asked for are the map's own keys, so the entry is there.
      const known = publishers.get(id)!;
      publishers.set(id, {
        ...known,
        displayName: display_name?.trim() || known.displayName,
        username: username?.trim() ?? '',
        avatarUrl: avatar_url ?? known.avatarUrl,
      });
    }
    // A creator badge outweighs the kind from the account or the plan, which is why it is applied
    // after both.
    const all = [...publishers.values()].map(one =>
      creators.has(one.userId) ? ({ ...one, accountKind: 'creator' } as const) : one,
    );
    // Cutting before sorting could drop somebody with a plan, as those without a publisher profile
    // stand at the end of the map.
    return { ok: true, data: all.sort(compare).slice(0, limit) };
  },
});

async function readPublishers(client: SupabaseClient, limit: number): Promise<readonly PublisherRow[]> {
  const { data } = await client
    .from('publisher_profiles')
    .select('user_id, account_kind, display_publisher_name, bio, categories')
    .eq('status', 'active')
    .order('display_publisher_name')
    .limit(limit);
  // A refused read leaves no data and counts as no publishers; the caller then looks at the plans
  // to decide whether to fail.
  return data ?? [];
}

/** Whom their badge calls so, whatever kind of account they have. */
async function readCreators(client: SupabaseClient, ids: readonly string[]): Promise<ReadonlySet<string>> {
  if (!ids.length) return new Set();
  const { data } = await client
    .from('publisher_badges')
    .select<string, BadgeRow>('user_id, badge_type')
    .eq('status', 'active')
    .in('user_id', ids);
  // The wording of a badge may vary: 'verified_creator' counts, 'verified_company' doesn't.
  const badges = data?.filter(({ badge_type }) => readPublisherKind(badge_type) === 'creator') ?? [];
  return new Set(badges.map(({ user_id }) => user_id));
}

/**
 * Takes the place of a missing date, so that people without a plan sort behind all dates. Two of
 * them compare as equal there, and their names decide.
 */
const afterAll = '\uffff';

const compare = (one: RecommendedPublisher, other: RecommendedPublisher): number =>
  (one.nextScheduleAt ?? afterAll).localeCompare(other.nextScheduleAt ?? afterAll) ||
  one.displayName.localeCompare(other.displayName);
