import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { communitySlugs } from '#core/identifiers/communitySlugs.ts';
import { inspectPublicSlug } from '#core/identifiers/publicIdentifier.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { PublicAddresses, PublicAddressTarget } from './publicAddress.ts';

const relations: readonly PublicAddressTarget['relation'][] = ['member', 'pending-request', 'invited', 'blocked'];

/** Nothing is kept: joining and leaving change what an address answers. */
export function createPublicAddressService({ getClient }: Pick<ServiceBackend, 'getClient'>): PublicAddresses {
  return {
    async resolve({ communitySlug, eventSlug }) {
      const community = inspectPublicSlug(communitySlug, 'COMMUNITY_SLUG');
      const event = eventSlug === undefined ? undefined : inspectPublicSlug(eventSlug, 'EVENT_SLUG');
      if (!community.valid || event?.valid === false) return { status: 'unknown' };
      const reply = await getClient()?.rpc('resolve_public_address_v1', {
        community_slug: community.normalized,
        event_slug: event?.normalized ?? null,
      });
      if (!reply || reply.error || !isRecord(reply.data)) return { status: 'unreachable' };
      const { status, communityId, eventId, canonicalSlug, relation, projection } = reply.data;
      if (status !== 'OK' || typeof communityId !== 'string') return { status: 'unknown' };
      if (typeof canonicalSlug === 'string') communitySlugs.remember(communityId, canonicalSlug);
      return {
        status: 'found',
        communityId,
        eventId: typeof eventId === 'string' ? eventId : null,
        relation: relations.find(word => word === relation) ?? 'non-member',
        projection: isRecord(projection) ? projection : {},
      };
    },
  };
}

export const publicAddressService = createPublicAddressService(serviceBackend);
