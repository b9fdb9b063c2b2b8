import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const states = ['HEALTHY', 'WATCH', 'AT_RISK', 'RESTRICTED', 'INSUFFICIENT_DATA'] as const;
export type CommunityHealth = (typeof states)[number];

const unavailable = failure('COMMUNITY_HEALTH_FAILED', 'How the community is doing could not be read.');

export const createCommunityHealthService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** How the backend judges a community, for those who manage it. */
  read: (communityId: string): Promise<ServiceResult<CommunityHealth>> =>
    ask(
      getClient,
      client => client.rpc('read_community_health', { target_community: communityId }),
      unavailable,
      (row: { state?: unknown } | null) => states.find(state => state === row?.state) ?? 'INSUFFICIENT_DATA',
    ),
});

export const communityHealthService = createCommunityHealthService(serviceBackend);
