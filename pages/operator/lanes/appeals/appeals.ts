import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceFailure, ServiceResult } from '#core/values/serviceResult.ts';
import type { ReviewLanesTexts } from '#i18n/locales/reviewLanesResources.ts';
import type { LateTranslator } from '#i18n/translation/createLateTexts.ts';
import { deskLists } from '../../center/deskLists.ts';
import { wantsSecondFactor } from '../../center/wantsSecondFactor.ts';
import type { LaneRow } from '../laneRecords.ts';
import { reviewLanes } from '../reviewLanes.ts';
import { type Observation, shadowModeration } from './shadowModeration.ts';

interface Common {
  readonly id: string;
  readonly since: string;
  /** What the person says against it; null as long as nobody has said anything. */
  readonly objection: string | null;
}

/** What people say against a decision about them, and what the automatic moderation has noticed without a decision yet. */
export type Appeal =
  | (Common & { readonly kind: 'action'; readonly row: LaneRow<'appeals'> })
  | (Common & { readonly kind: 'text'; readonly observation: Observation });

const actions = ['ban', 'kick', 'timeout', 'message_delete'] as const;
/** What was done to the person. */
export const actionOf = (appeal: Appeal) =>
  appeal.kind === 'text' ? 'text' : (actions.find(action => action === appeal.row.title.toLowerCase()) ?? 'other');

/** What the person says, or else what it is about. */
export const nameAppeal = (appeal: Appeal, t: LateTranslator<ReviewLanesTexts>): string =>
  appeal.objection ?? t(appeal.kind === 'text' ? 'noticed' : `action.${actionOf(appeal)}`);

/** The latest first. */
export interface Appeals extends Fresh<readonly Appeal[]> {
  /** What should be among them and can't be read now. */
  readonly missing?: 'appealsFailed' | 'noticedFailed';
}

const isPlainRefusal = ({ error }: ServiceFailure) => error.status === 403 && !wantsSecondFactor(error);

/** Whoever may see one of the two lists, or can read only one of them now, sees that one. */
export async function listAppeals(): Promise<ServiceResult<Appeals>> {
  const [actions, texts] = await Promise.all([
    reviewLanes.list('appeals'),
    deskLists.read('noticed', shadowModeration.list),
  ]);
  if (!actions.ok && (!texts.ok || isPlainRefusal(actions))) return actions;
  const all: Appeal[] = [
    ...(actions.ok ? actions.data.data : []).map(
      (row): Appeal => ({
        kind: 'action',
        id: row.id,
        since: row.updatedAt,
        objection: row.detail,
        row,
      }),
    ),
    ...(texts.ok ? texts.data.data : []).map(
      (observation): Appeal => ({
        kind: 'text',
        id: observation.id,
        since: observation.createdAt,
        objection: observation.appealStatus === 'open' ? observation.appealReason : null,
        observation,
      }),
    ),
  ];
  const until = Math.min(...[actions, texts].flatMap(answer => (answer.ok ? answer.data.until : [])));
  const data = {
    data: all.toSorted((one, other) => other.since.localeCompare(one.since)),
    until,
    ...(!actions.ok && ({ missing: 'appealsFailed' } as const)),
    ...(!texts.ok && !isPlainRefusal(texts) && ({ missing: 'noticedFailed' } as const)),
  };
  return { ok: true, data };
}
