import type { UiLanguageCode } from '#contract/languages.ts';
import { dataSourceService } from '#core/config/dataSourceService.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { isSafeMediaUrl } from '#ui/media/isSafeMediaUrl.ts';
import { writeDuration } from '#ui/media/writeDuration.ts';
import type { ClipReplay, ReplayItem } from './clipRecords.ts';

/** Every other state says why a clip can't be seen. */
export const isPlayableClipState = (state: string): boolean => ['READY', 'PUBLISHED'].includes(state.toUpperCase());

/** Clips and replays that somebody waits for. */
export const isBeingMade = (state: string): boolean =>
  ['QUEUED', 'REQUESTED', 'PENDING', 'PROCESSING', 'RECORDING'].includes(state);

/** Whether a recording can stand in front on a profile. */
export const isReplayShowcaseEligible = ({ fullReplayAvailable, state = '' }: ReplayItem): boolean =>
  fullReplayAvailable !== false && ['READY', 'PUBLISHED', 'UNLISTED'].includes(state.toUpperCase());

/** Empty for a clip of which nobody knows when it was made. */
export const formatClipDate = (createdAt: string | null | undefined, locale: UiLanguageCode): string =>
  createdAt ? dateTimeService.formatRelativeTime(createdAt, { locale }) : '';

/** Tells one recording from another, as most have no name of their own. */
export const describeRecording = (
  { communityName, createdAt, durationMs }: Pick<ReplayItem, 'durationMs'> & Partial<ReplayItem & ClipReplay>,
  locale: UiLanguageCode,
): string =>
  [communityName, formatClipDate(createdAt, locale), writeDuration(durationMs / 1000)].filter(Boolean).join(' · ');

/** Pictures from elsewhere would be blocked by the page's own rules, and leave a broken frame. */
export function safeThumbnailUrl(url: string | null | undefined): string | undefined {
  if (!url || !isSafeMediaUrl(url)) return undefined;
  const { protocol, origin } = new URL(url, document.baseURI);
  const isForeign = ['http:', 'https:'].includes(protocol) && origin !== location.origin;
  return isForeign && origin !== URL.parse(dataSourceService.getSupabaseConfig().url)?.origin ? undefined : url;
}
