/*
 * Reads the ad chosen for one place and records what becomes of it, each through one remote
 * procedure. The delivery id that comes with an ad is what events are later told with. Failures
 * come back as results, with one code for reading and another for recording.
 */
import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { optional, record } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type PlacedAd, type PlacedAdEvent, type Placement, placedAd } from './placedAd.ts';

const unreadable = failure('INVALID_RESPONSE', 'An ad could not be read.');
const unrecorded = failure('AD_EVENT_FAILED', 'What became of an ad could not be recorded.');

/**
 * The delivery may be missing, so a reply without an ad is still valid and isn't taken for an
 * unreadable one.
 */
const reply = record({ delivery: optional(placedAd) });

/** The ads that the signed-in person sees outside of streams. */
export const createPlacedAdService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** The ad for one place. Null is the usual answer. */
  async read(placement: Placement): Promise<ServiceResult<PlacedAd | null>> {
    const answer = await ask(
      getClient,
      client => client.rpc('read_my_ad_delivery', { target_placement: placement }),
      unreadable,
      (found: unknown) => readReply(reply, found),
    );
    // Unwraps the delivery, so callers get the ad itself or null; a failure passes through
    // unchanged.
    return answer.ok ? { ok: true, data: answer.data.delivery } : answer;
  },

  /** Told twice, it counts once. */
  tell: (deliveryId: string, kind: PlacedAdEvent): Promise<ServiceResult> =>
    ask(
      getClient,
      client => client.rpc('record_my_ad_delivery_event', { target_delivery_id: deliveryId, kind }),
      unrecorded,
    ),
});

export const placedAdService = createPlacedAdService(serviceBackend);
