import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type LastStream, readLastStream } from '../controlRoom/lastStream.ts';

interface Audience {
  readonly followers: number;
  /** Those of them who are told when the person goes live. */
  readonly notifiedFollowers: number;
}

export interface StudioOverview {
  /** Null for whoever has never been live. */
  readonly lastStream: LastStream | null;
  readonly audience: Audience;
}

const unreadable = failure('STUDIO_OVERVIEW_FAILED', 'How somebody’s streams do could not be read.');

const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && Number(value) >= 0;

/** Nothing for an answer that can't be true. */
function readAudience(audience: unknown): Audience | undefined {
  if (!isRecord(audience)) return undefined;
  const { followers, notifiedFollowers } = audience;
  const isTrue = isCount(followers) && isCount(notifiedFollowers) && notifiedFollowers <= followers;
  return isTrue ? { followers, notifiedFollowers } : undefined;
}

export const readStudioOverview = ({
  getClient,
}: Pick<ServiceBackend, 'getClient'> = serviceBackend): Promise<ServiceResult<StudioOverview>> =>
  ask(
    getClient,
    client => client.rpc('read_my_creator_studio_overview_v1'),
    unreadable,
    (reply: unknown) => {
      if (!isRecord(reply)) return undefined;
      const [lastStream, audience] = [readLastStream(reply.latestSummary), readAudience(reply.audience)];
      return lastStream === undefined || !audience ? undefined : { lastStream, audience };
    },
  );
