import { serverClock } from '#core/backend/serverClock.ts';
import { cutText } from '#core/values/cutText.ts';
import { failure, type ServiceFailure } from '#core/values/serviceResult.ts';
import { browserTimeZone, findTimeZone } from '#core/values/zonedTime.ts';
import type { BroadcasterScheduleItem, LiveScheduleInput } from './scheduleItem.ts';

/** In the order in which they are offered. */
export const LIVE_SCHEDULE_CATEGORIES = ['livestream', 'gaming', 'education', 'social', 'workshop', 'general'] as const;
export const LIVE_SCHEDULE_VISIBILITIES = ['public', 'followers', 'community_only'] as const;

export const longestScheduleTexts = { title: 160, description: 2000 };
/** In minutes. */
export const scheduleLengths = { shortest: 5, usual: 60, longest: 720 };
const minute = 60_000;

/** A planned stream while somebody writes it. */
export interface LiveScheduleDraft {
  readonly title: string;
  readonly description: string;
  readonly category: string;
  readonly start: Date | null;
  readonly minutes: number | null;
  /** Whose clocks the start was chosen by. */
  readonly timezone: string;
  readonly visibility: string;
  readonly communityId: string | null;
  readonly channelId: string | null;
}

/** In an hour, to the minute. */
export const defaultLiveScheduleDraft = (now = serverClock.now()): LiveScheduleDraft => ({
  title: '',
  description: '',
  category: 'livestream',
  visibility: 'public',
  timezone: browserTimeZone(),
  start: new Date(Math.floor(now / minute) * minute + scheduleLengths.usual * minute),
  minutes: scheduleLengths.usual,
  communityId: null,
  channelId: null,
});

export function scheduleDraftFromItem(item: BroadcasterScheduleItem): LiveScheduleDraft {
  const { title, description, category, visibility, communityId, channelId } = item;
  const { shortest, usual, longest } = scheduleLengths;
  return {
    title,
    description,
    category,
    visibility,
    communityId,
    channelId,
    start: new Date(item.startsAt),
    minutes: Math.min(longest, Math.max(shortest, item.estimatedDurationMinutes || usual)),
    timezone: findTimeZone(item.timezone),
  };
}

/** For people whose streams aren't open to everyone: those of their community read of the plan, or else their followers. */
export const narrowDraft = (draft: LiveScheduleDraft, community: string | undefined): LiveScheduleDraft =>
  draft.visibility === 'public'
    ? {
        ...draft,
        visibility: draft.communityId || community ? 'community_only' : 'followers',
        communityId: draft.communityId ?? community ?? null,
      }
    : draft;

/** Lines and tabs belong into a description, but into no title. */
const controls = { title: /\p{Cc}/u, description: /[^\P{Cc}\t\n\r]/u };

const clean = (text: string, length: number) => cutText(text.normalize('NFKC').trim(), length).trim();

export interface DraftRefusal extends ServiceFailure {
  readonly field: keyof LiveScheduleDraft;
}

const refuse = (field: keyof LiveScheduleDraft, code: string, message: string): DraftRefusal => ({
  ...failure(code, message),
  field,
});

/** What to store, or the first thing that stands in the way. */
export function validateLiveScheduleDraft(
  draft: LiveScheduleDraft,
  now = serverClock.now(),
): { readonly ok: true; readonly data: LiveScheduleInput } | DraftRefusal {
  const { start, timezone, communityId, channelId } = draft;
  const category = LIVE_SCHEDULE_CATEGORIES.find(word => word === draft.category);
  const visibility = LIVE_SCHEDULE_VISIBILITIES.find(word => word === draft.visibility);
  const minutes = Math.floor(draft.minutes ?? Number.NaN);
  const title = clean(draft.title, longestScheduleTexts.title);
  if (!title) return refuse('title', 'LIVE_SCHEDULE_TITLE_REQUIRED', 'Title is required.');
  if (controls.title.test(draft.title) || controls.description.test(draft.description)) {
    return refuse('title', 'LIVE_SCHEDULE_TEXT_INVALID', 'Control characters are not allowed.');
  }
  if (!start || Number.isNaN(+start)) return refuse('start', 'LIVE_SCHEDULE_START_INVALID', 'Start time is invalid.');
  if (+start <= now) return refuse('start', 'LIVE_SCHEDULE_START_PAST', 'Start time cannot be in the past.');
  if (!(minutes >= scheduleLengths.shortest && minutes <= scheduleLengths.longest)) {
    return refuse('minutes', 'LIVE_SCHEDULE_DURATION_INVALID', 'Estimated duration must be between 5 and 720 minutes.');
  }
  if (!category) return refuse('category', 'LIVE_SCHEDULE_CATEGORY_INVALID', 'Choose a valid category.');
  if (!visibility) return refuse('visibility', 'LIVE_SCHEDULE_VISIBILITY_INVALID', 'Choose a valid visibility.');
  if (visibility === 'community_only' && !communityId) {
    const message = 'Community is required for community-only visibility.';
    return refuse('communityId', 'LIVE_SCHEDULE_COMMUNITY_REQUIRED', message);
  }
  if (channelId && !communityId) {
    return refuse('channelId', 'LIVE_SCHEDULE_CHANNEL_INVALID', 'Channel requires a community.');
  }
  return {
    ok: true,
    data: {
      title,
      description: clean(draft.description, longestScheduleTexts.description),
      startsAt: start.toISOString(),
      endsAt: new Date(+start + minutes * minute).toISOString(),
      timezone,
      category,
      visibility,
      communityId,
      channelId,
    },
  };
}
