import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const appealStates = ['none', 'open', 'accepted', 'denied'] as const;

/** A decision about something that the person wrote. What it was stays with the moderators. */
export interface ModerationCase {
  readonly id: string;
  readonly date: string;
  readonly appealStatus: (typeof appealStates)[number];
}

const readFailed = failure('CASES_READ_FAILED', 'The decisions about the person could not be read.');
const appealFailed = failure('APPEAL_FAILED', 'The appeal could not be recorded.');
const { getClient } = serviceBackend;

/** Leaves out what is still looked into, and what was dropped, unless an appeal has brought that about. */
export function readModerationCases(reply: unknown): ModerationCase[] {
  return (Array.isArray(reply) ? reply : []).flatMap((row: unknown) => {
    if (!isRecord(row)) return [];
    const { id, createdAt: date, reviewStatus } = row;
    const appealStatus = appealStates.find(state => state === row.appealStatus);
    const isShown = reviewStatus === 'confirmed' || appealStatus === 'accepted';
    if (typeof id !== 'string' || typeof date !== 'string' || Number.isNaN(Date.parse(date))) return [];
    return appealStatus && isShown ? [{ id, date, appealStatus }] : [];
  });
}

export const moderationCases = {
  list: (): Promise<ServiceResult<ModerationCase[]>> =>
    ask(getClient, client => client.rpc('list_my_shadow_moderation_cases_v1'), readFailed, readModerationCases),
  appeal: (target_observation_id: string, target_reason: string): Promise<ServiceResult> =>
    ask(
      getClient,
      client => client.rpc('appeal_shadow_moderation_v1', { target_observation_id, target_reason }),
      appealFailed,
      isRecorded => isRecorded === true || undefined,
    ),
};
