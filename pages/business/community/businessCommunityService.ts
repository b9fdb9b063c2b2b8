import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from '../contract/businessCalls.ts';
import { createMemberCalls } from '../contract/createMemberCalls.ts';
import { id, instant, label, one, optional, record, type ValueOf } from '../contract/fields.ts';

const binding = record({
  community: record({ id, name: label(500), kind: one('text', 'radio', 'podcast') }),
  membership: one('owner', 'member', 'non_member', 'request_pending'),
  /** What the person can do there now. */
  action: one('open', 'join', 'request', 'none'),
});
export type BusinessCommunity = ValueOf<typeof binding>;

const reply = record({ schemaVersion: one(1), organizationId: id, expiresAt: instant, binding: optional(binding) });

/** Where a business and its people meet. */
export function createBusinessCommunityService(backend: Pick<ServiceBackend, 'getClient'>) {
  const call = createMemberCalls(backend);
  return {
    /** Null for a business that has no community, or none that the person may know of. */
    async read(organizationId: string): Promise<ServiceResult<Fresh<BusinessCommunity | null>>> {
      const asked = { target_organization_id: organizationId };
      const answer = await call('get_business_verified_community_v1', asked, reply);
      if (!answer.ok) return answer;
      const { binding: data, expiresAt } = answer.data;
      return { ok: true, data: { data, until: Date.parse(expiresAt) } };
    },
  };
}

/** Businesses of the demo have none. */
export const businessCommunityService: ReturnType<typeof createBusinessCommunityService> = isDemoDataSource
  ? { read: async () => ({ ok: true, data: { data: null, until: Number.MAX_SAFE_INTEGER } }) }
  : createBusinessCommunityService(serviceBackend);
