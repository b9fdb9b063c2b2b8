import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { settleOnce } from '#core/backend/settle.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const appealStates = ['none', 'open', 'accepted', 'denied'] as const;

/** What people can have decided. */
const actions = ['ban', 'timeout', 'message_delete'] as const;

/** A decision about the person or their words. Of what the automatic moderation found, only the date is told. */
export interface ModerationCase {
  readonly id: string;
  readonly date: string;
  readonly appealStatus: (typeof appealStates)[number];
  readonly decided?: {
    readonly action: (typeof actions)[number];
    readonly place: string;
    /** What others can't read any more. */
    readonly text: string;
    readonly reason: string;
  };
}

const readFailed = failure('CASES_READ_FAILED', 'The decisions about the person could not be read.');
const appealFailed = failure('APPEAL_FAILED', 'The appeal could not be recorded.');
const { getClient } = serviceBackend;

const toText = (value: unknown): string => (typeof value === 'string' ? value : '');

/** Leaves out what is still looked into, and what was dropped, unless an appeal has brought that about. */
export function parseOwnModerationCases(reply: unknown): ModerationCase[] {
  return (Array.isArray(reply) ? reply : []).flatMap((row: unknown) => {
    if (!isRecord(row)) return [];
    const { id, createdAt: date, reviewStatus } = row;
    const appealStatus = appealStates.find(state => state === row.appealStatus);
    const isShown = reviewStatus === 'confirmed' || appealStatus === 'accepted';
    if (typeof id !== 'string' || typeof date !== 'string' || Number.isNaN(Date.parse(date))) return [];
    if (!appealStatus || !isShown) return [];
    const action = actions.find(one => one === row.action);
    const place = toText(row.place);
    return [
      {
        id,
        date,
        appealStatus,
        ...(action && place && { decided: { action, place, text: toText(row.text), reason: toText(row.reason) } }),
      },
    ];
  });
}

const list = (): Promise<ServiceResult<ModerationCase[]>> =>
  ask(getClient, client => client.rpc('list_my_shadow_moderation_cases_v1'), readFailed, parseOwnModerationCases);

export const moderationCases = {
  list,
  async appeal(target_observation_id: string, target_reason: string): Promise<ServiceResult> {
    const answer = await ask(
      getClient,
      client => client.rpc('appeal_shadow_moderation_v1', { target_observation_id, target_reason }),
      appealFailed,
      isRecorded => isRecorded === true || undefined,
    );
    return settleOnce(answer, async () => {
      const cases = await list();
      const own = cases.ok ? cases.data.find(({ id }) => id === target_observation_id) : undefined;
      return own?.appealStatus === 'open' || undefined;
    });
  },
};
