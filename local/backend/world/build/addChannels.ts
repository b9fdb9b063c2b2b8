import type { Services } from '../../core/module.ts';
import {
  channel_categories,
  channels,
  community_permission_overrides,
  roles,
} from '../../modules/communities/communities.ts';
import { followNews } from '../../modules/notifications/newsFollowers.ts';
import type { CommunityPlan } from '../communities.ts';
import { steadyId } from '../steadyId.ts';

export function addChannels({ db }: Services, key: string, plan: CommunityPlan): void {
  const community_id = steadyId(`community ${key}`);
  for (const [position, [category, inside]] of Object.entries(plan.channels).entries()) {
    const { id: category_id } = db(channel_categories).insert({ community_id, name: category, position });
    for (const [place, [name, { only, topic, type }]] of Object.entries(inside).entries()) {
      const channel = db(channels).insert({
        id: steadyId(`channel ${key} ${name}`),
        community_id,
        category_id,
        name,
        topic,
        type,
        position: place,
        is_private: only !== undefined,
        public_read_enabled: !only && !plan.visibility,
      });
      for (const role of only ?? []) {
        const role_id = db(roles).find({ community_id, name: role })!.id;
        const override = { community_id, scope_id: channel.id, role_id, permission_key: 'viewChannel' };
        db(community_permission_overrides).insert({ ...override, effect: 'allow' });
      }
    }
  }
  followNews(db, { community_id });
}
