import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { optional, record } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type BusinessRecord, businessRecord } from '../contract/businessRecord.ts';
import { demoBusinesses } from './demoBusinesses.ts';

const unavailable = failure('BUSINESS_UNAVAILABLE', 'The page of a business could not be read.');
const bundle = optional(record({ profile: businessRecord }));

function createBusinessProfileService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    /** Null where nobody has such a page, or no longer. */
    async read(address: string): Promise<ServiceResult<BusinessRecord | null>> {
      const slug = address.toLowerCase();
      const answer = await ask(
        getClient,
        client => client.rpc('get_public_business_profile_bundle', { target_slug: slug }),
        unavailable,
        (reply: unknown) => ({ bundle: readReply(bundle, reply) }),
      );
      if (!answer.ok) return answer;
      const found = answer.data.bundle;
      if (found === null) return { ok: true, data: null };
      return found?.profile.slug === slug ? { ok: true, data: found.profile } : unavailable;
    },
  };
}

export type BusinessProfileService = ReturnType<typeof createBusinessProfileService>;

export const businessProfileService: BusinessProfileService = isDemoDataSource
  ? demoBusinesses
  : createBusinessProfileService(serviceBackend);
