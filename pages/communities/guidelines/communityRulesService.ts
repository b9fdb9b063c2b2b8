import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** What a community asks of its members. */
export interface CommunityRule {
  readonly id: string;
  readonly communityId: string;
  readonly title: string;
  readonly body: string;
  readonly position: number;
  readonly required: boolean;
  readonly createdAt: string;
  readonly updatedAt: string;
}

const unavailable = failure('RULES_LOAD_FAILED', 'Community rules could not be loaded. Joining is paused for safety.');

export function createCommunityRulesService({ getClient }: ServiceBackend) {
  return {
    loadPublishedRules: (communityId: string): Promise<ServiceResult<readonly CommunityRule[]>> =>
      ask(
        getClient,
        client =>
          client
            .from('community_rules')
            .select('id, community_id, title, body, position, required, created_at, updated_at')
            .eq('community_id', communityId)
            .eq('published', true)
            .order('position'),
        unavailable,
        rows =>
          rows.map(row => ({
            id: row.id,
            communityId: row.community_id,
            title: row.title,
            body: row.body,
            position: row.position,
            required: row.required,
            createdAt: row.created_at,
            updatedAt: row.updated_at,
          })),
      ),
  };
}

export const communityRulesService = createCommunityRulesService(serviceBackend);
