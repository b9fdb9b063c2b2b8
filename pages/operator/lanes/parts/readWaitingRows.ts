/*
 * Reads what waits at a desk, as a number and the oldest few rows. An answer that failed is passed
 * on as it is, and `until` is kept from the answer that was read.
 */
import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import type { WaitingWork } from '../../center/operatorDesks.ts';
import { listAppeals, nameAppeal } from '../appeals/appeals.ts';
import { allowedReviewQueueDecisions } from '../laneRecords.ts';
import { reviewLanes } from '../reviewLanes.ts';
import { reviewLaneTexts } from './reviewLaneTexts.ts';

const most = 5;

/**
 * The number covers all rows, the list at most five: eight rows give `count` 8 and the five that
 * have waited longest. `since` is compared as text, so its values need the same form to sort by
 * time.
 */
const count = (rows: WaitingWork['first']): WaitingWork => ({
  count: rows.length,
  first: rows.toSorted((one, other) => one.since.localeCompare(other.since)).slice(0, most),
});

export async function readWaitingAppeals(): Promise<ServiceResult<Fresh<WaitingWork>>> {
  const locale = localizationService.getLanguage();
  const [answer] = await Promise.all([listAppeals(), reviewLaneTexts.load(locale)]);
  if (!answer.ok) return answer;
  const t = reviewLaneTexts.createTranslator(locale);
  const { data, missing, until } = answer.data;
  const rows = data.map(one => ({
    id: one.id,
    title: nameAppeal(one, t),
    since: one.since,
  }));
  return { ok: true, data: { data: { ...count(rows), isPart: missing !== undefined }, until } };
}

/** Rows about which something can be decided. What is in quarantine waits for nobody. */
export async function readWaitingRows(
  lane: 'communityQuarantine' | 'supportNotes' | 'campaignReviews' | 'businessApplications',
): Promise<ServiceResult<Fresh<WaitingWork>>> {
  // A row in quarantine can be released, so the number of decisions alone would let it through;
  // hence the second condition below. An application with `requires_information` falls out by the
  // first.
  const answer = await reviewLanes.list(lane);
  if (!answer.ok) return answer;
  const rows = answer.data.data
    .filter(row => allowedReviewQueueDecisions(lane, row).length > 0 && row.status !== 'quarantined')
    .map(({ id, title, updatedAt: since }) => ({ id, title, since }));
  return { ok: true, data: { ...answer.data, data: count(rows) } };
}
