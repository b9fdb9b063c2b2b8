import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { createLimiter } from '#core/state/createLimiter.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type ProfileMediaRecord, type ProfileMediaSlot, toMediaRecord, withVersion } from './mediaRecord.ts';
import { createPictureAddresses, type PictureAddress } from './pictureAddresses.ts';

export interface ReadMedia {
  readonly record: ProfileMediaRecord;
  /** When the first of its addresses ends. */
  readonly freshUntil: number;
}

/** Leaves connections for what people wait for: browsers keep six to a server. */
const mostAtOnce = 4;
/** Of what has no addresses that end. In milliseconds. */
const longestFreshness = 3_600_000;
const readFailed = failure('PROFILE_MEDIA_FAILED', 'Corvela could not load profile media.');

/** Asks for somebody's pictures and for addresses to load them from. Undefined when nobody waits for them any more. */
export function createMediaReader({ getClient }: Pick<ServiceBackend, 'getClient'>, clock: () => number) {
  const inTurn = createLimiter(mostAtOnce);
  const addresses = createPictureAddresses({ getClient }, clock);

  async function sign(record: ProfileMediaRecord): Promise<ServiceResult<ReadMedia>> {
    const slots = [record.avatar, record.cover];
    const paths = slots.flatMap(({ path, thumbnailPath }) => [path, thumbnailPath]).filter(path => path !== null);
    const signed = await addresses.sign(paths);
    if (!signed) return readFailed;
    const avatar = withAddresses(record.avatar, signed);
    const cover = withAddresses(record.cover, signed);
    const ends = [...signed.values()].map(({ until }) => until);
    const freshUntil = Math.min(clock() + longestFreshness, ...ends);
    return { ok: true, data: { record: { ...record, avatar, cover }, freshUntil } };
  }

  return (userId: string, isWanted: () => boolean): Promise<ServiceResult<ReadMedia> | undefined> =>
    inTurn(async () => {
      if (!isWanted()) return undefined;
      const args = { target_user_id: userId };
      const answer = await ask(
        getClient,
        client => client.rpc('get_profile_media_v1', args),
        readFailed,
        reply => toMediaRecord(userId, reply),
      );
      return answer.ok ? sign(answer.data) : answer;
    });
}

function withAddresses(slot: ProfileMediaSlot, signed: ReadonlyMap<string, PictureAddress>): ProfileMediaSlot {
  const addressOf = (path: string | null) => {
    const url = path && signed.get(path)?.url;
    return url ? withVersion(url, slot.version) : null;
  };
  return { ...slot, url: addressOf(slot.path) ?? slot.url, thumbnailUrl: addressOf(slot.thumbnailPath) };
}
