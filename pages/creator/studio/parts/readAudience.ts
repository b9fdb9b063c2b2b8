import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isCount } from '#core/values/isCount.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { readStudioOverview } from '#live/shares/lastStream.ts';

export interface StudioAudienceCounts {
  readonly followers: number;
  /** Those of them who are told when the person goes live. */
  readonly notifiedFollowers: number;
}

const unreadable = failure('STUDIO_UNAVAILABLE', 'How many follow somebody could not be read.');

/** Nothing for an answer that can't be true. */
function toAudience(audience: unknown): StudioAudienceCounts | undefined {
  if (!isRecord(audience)) return undefined;
  const { followers, notifiedFollowers } = audience;
  const isTrue = isCount(followers) && isCount(notifiedFollowers) && notifiedFollowers <= followers;
  return isTrue ? { followers, notifiedFollowers } : undefined;
}

/** The same procedure tells of the latest stream (`findLastStream`): each is read alone, so that neither takes the other away. */
export const readAudience = (backend: ServiceBackend = serviceBackend): Promise<ServiceResult<StudioAudienceCounts>> =>
  ask(
    backend.getClient,
    client => readStudioOverview(client, backend),
    unreadable,
    (reply: unknown) => (isRecord(reply) ? toAudience(reply.audience) : undefined),
  );
