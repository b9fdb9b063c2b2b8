import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';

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

type RulesAnswer = { ok: true; rules: CommunityRule[] } | { ok: false; message: string };

export function createCommunityRulesService({ getClient }: ServiceBackend) {
  return {
    async loadPublishedRules(communityId: string): Promise<RulesAnswer> {
      const client = getClient();
      if (!client) return { ok: false, message: 'Community rules are unavailable. Try again later.' };
      const { data, error } = await client
        .from('community_rules')
        .select('id, community_id, title, body, position, required, created_at, updated_at')
        .eq('community_id', communityId)
        .eq('published', true)
        .order('position');
      if (error) {
        loggingService.logWarn('Community rules could not be loaded', { communityId, error }, 'community-rules');
        return { ok: false, message: 'Community rules could not be loaded. Joining is paused for safety.' };
      }
      const rules = data.map(row => ({
        id: row.id,
        communityId: row.community_id,
        title: row.title,
        body: row.body,
        position: row.position,
        required: row.required,
        createdAt: row.created_at,
        updatedAt: row.updated_at,
      }));
      return { ok: true, rules };
    },
  };
}

export const communityRulesService = createCommunityRulesService(serviceBackend);
