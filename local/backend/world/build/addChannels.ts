import type { Services } from '../../core/module.ts';
import {
  channel_categories,
  channels,
  community_permission_overrides,
  roles,
} from '../../modules/communities/communities.ts';
import { community_event_rsvps, community_events } from '../../modules/communities/events.ts';
import type { CommunityPlan } from '../communities.ts';
import { idOf } from '../people.ts';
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
}

const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/** On the next such weekday, and not today. */
export function addEvents({ db }: Services, key: string, { events = [], owner }: CommunityPlan): void {
  for (const { title, description, weekday, from, to, going } of events) {
    const days = ((weekdays.indexOf(weekday) - new Date().getDay() + 6) % 7) + 1;
    const at = (time: string) => {
      const [hours, minutes] = time.split(':').map(Number);
      const day = new Date();
      return new Date(day.getFullYear(), day.getMonth(), day.getDate() + days, hours, minutes).toISOString();
    };
    const event = db(community_events).insert({
      community_id: steadyId(`community ${key}`),
      title,
      description,
      starts_at: at(from),
      ends_at: at(to),
      created_by: idOf(owner),
      visibility: 'public',
    });
    for (const person of going) {
      db(community_event_rsvps).insert({ event_id: event.id, user_id: idOf(person), status: 'going' });
    }
  }
}
