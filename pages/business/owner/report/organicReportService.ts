import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { type Field, flag, id, one, record, type ValueOf } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createMemberCalls } from '../../contract/createMemberCalls.ts';
import { type OrganicDays, organicDays } from '../organicReport.ts';

/** Nobody is shown what fewer than a hundred people did. Whatever isn't such a count is none. */
const count: Field<bigint | null> = value =>
  typeof value === 'string' && /^[1-9]\d{2,15}$/.test(value) ? BigInt(value) : null;
const counts = record({ clicks: count, visits: count, shares: count, referrals: count });

const linkForm = /^\/b\/[a-z\d][a-z\d-]{1,78}[a-z\d]\?ref=[\da-f]{8}-[\da-f]{4}-[\da-f]{4}-[\da-f]{4}-[\da-f]{12}$/;
const path: Field<string | null> = value => (typeof value === 'string' && linkForm.test(value) ? value : null);
const paths = record({ feed: path, community: path, profile: path });

/** One for each source, or none at all. */
const links = (value: unknown, place: string) => {
  const { feed, community, profile } = paths(value ?? {}, place);
  return feed && community && profile ? { feed, community, profile } : null;
};

const report = record({
  organizationId: id,
  days: one(...organicDays),
  totals: counts,
  sources: record({ feed: counts, community: counts, profile: counts }),
  canLink: flag,
  links,
});
const newLinks = record({ organizationId: id, links });

export type OrganicReport = ValueOf<typeof report>;

const unreadable = failure('INVALID_RESPONSE', 'A report is not the one that was asked for.');

/** How people find a business without anybody paying for it. */
export function createOrganicReportService(backend: Pick<ServiceBackend, 'getClient'>) {
  const call = createMemberCalls(backend);
  return {
    async read(organizationId: string, days: OrganicDays): Promise<ServiceResult<OrganicReport>> {
      const wish = { target_organization_id: organizationId, target_days: days };
      const answer = await call('get_business_organic_metrics_v1', wish, report);
      if (!answer.ok) return answer;
      const isWanted = answer.data.organizationId === organizationId && answer.data.days === days;
      return isWanted ? answer : unreadable;
    },

    /** Links by which the visits are told apart that they bring. */
    async createLinks(organizationId: string): Promise<ServiceResult<NonNullable<OrganicReport['links']>>> {
      const wish = { target_organization_id: organizationId, target_action: 'create_link' };
      const answer = await call('update_business_workspace_profile_v1', wish, newLinks);
      if (!answer.ok) return answer;
      const { organizationId: about, links } = answer.data;
      return about === organizationId && links ? { ok: true, data: links } : unreadable;
    },
  };
}

export const organicReportService = createOrganicReportService(serviceBackend);
