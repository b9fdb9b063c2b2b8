import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ReviewLanesTexts } from '#i18n/locales/reviewLanesResources.ts';
import type { LateTranslator } from '#i18n/translation/createLateTexts.ts';
import type { LaneRow } from './laneRecords.ts';
import { reviewLanes } from './reviewLanes.ts';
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
export async function listAppeals(): Promise<ServiceResult<Fresh<readonly Appeal[]>>> {
  const [actions, texts] = await Promise.all([reviewLanes.list('appeals'), shadowModeration.list()]);
  if (!actions.ok) return actions;
  if (!texts.ok) return texts;
  const all: Appeal[] = [
    ...actions.data.data.map(row => ({
      ...({ kind: 'action', id: row.id, since: row.updatedAt, objection: row.detail, row } as const),
    })),
    ...texts.data.data.map(observation => ({
      ...({ kind: 'text', id: observation.id, since: observation.createdAt } as const),
      objection: observation.appealStatus === 'open' ? observation.appealReason : null,
      observation,
    })),
  ];
  const until = Math.min(actions.data.until, texts.data.until);
  return { ok: true, data: { data: all.toSorted((one, other) => other.since.localeCompare(one.since)), until } };
}
