import type { Services } from '../../core/module.ts';
import { community_members, roles } from '../../modules/communities/communities.ts';
import { admit, foundCommunity } from '../../modules/communities/founding.ts';
import { addMissingSections } from '../../modules/communities/sections.ts';
import { community_rules } from '../../modules/communities/settings.ts';
import { verification_badges } from '../../modules/people/badges.ts';
import { founding_badges } from '../../modules/people/foundingBadges.ts';
import type { CommunityPlan } from '../communities.ts';
import { idOf, type PersonName } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import { strangerAt } from '../strangers.ts';
import type { Picture } from './paint.ts';

/** Long enough ago that every conversation happened since. */
const foundingDay = (minutesLater = 0) =>
  new Date(Date.now() - 120 * 24 * 3_600_000 + minutesLater * 60_000).toISOString();

export function addCommunity(
  services: Services,
  key: string,
  plan: CommunityPlan,
  emblem: Picture,
  cover: Picture,
): void {
  const { db, storage } = services;
  const id = steadyId(`community ${key}`);
  const publish = (kind: string, { content }: Picture) => {
    storage.put('community-branding', `${id}/${kind}/first.webp`, content, 'image/webp');
    return storage.publicUrl('community-branding', `${id}/${kind}/first.webp`);
  };
  foundCommunity(db, {
    id,
    kind: plan.kind ?? 'text',
    owner_id: idOf(plan.owner),
    name: plan.name,
    slug: plan.slug,
    description: plan.description,
    accent_color: plan.accent,
    icon_url: publish('icon', emblem),
    banner_url: publish('banner', cover),
    visibility: plan.visibility ?? 'public',
    public_read_enabled: !plan.visibility,
    discovery_listed: !plan.visibility,
    discovery_join_policy: plan.joining ?? 'open',
    category: plan.category,
    rules_enabled: plan.rules !== undefined,
    created_at: foundingDay(),
  });
  for (const [position, [title, body]] of (plan.rules ?? []).entries()) {
    db(community_rules).insert({ community_id: id, title, body, position, required: true });
  }
  if (plan.verifiedAs) {
    const verification = { badge_kind: 'official_community', label: plan.verifiedAs };
    db(verification_badges).insert({ subject_type: 'community', subject_id: id, ...verification });
  }
  if (plan.isFounding) db(founding_badges).insert({ badge_code: 'FOUNDING_COMMUNITY', subject_id: id });
  addMissingSections(db, id);
  addMembers(services, id, plan);
}

function addMembers({ db }: Services, community_id: string, plan: CommunityPlan): void {
  const { permissions } = db(roles).find({ community_id, is_default: true })!;
  for (const [name, color] of Object.entries(plan.ownRoles ?? {})) {
    db(roles).insert({ community_id, name, color, permissions, level: 30, display_order: 3000 });
  }
  const held = new Map<PersonName, string[]>(plan.members.map(person => [person, []]));
  for (const { id, name } of db(roles)
    .where({ community_id })
    .sort((one, other) => other.level - one.level)) {
    for (const person of plan.roles?.[name] ?? []) held.set(person, [...(held.get(person) ?? []), id]);
  }
  for (const [person, ids] of held) admit(db, community_id, idOf(person), ...ids);
  // Each community starts elsewhere in the crowd, so that some of them know each other.
  const first = plan.name.length * 5;
  for (let number = 0; number < (plan.listeners ?? 0); number++) admit(db, community_id, strangerAt(first + number).id);
  // People are listed in the order in which they came, the founder first.
  for (const [place, { id }] of db(community_members).where({ community_id }).entries()) {
    db(community_members).update({ id }, { joined_at: foundingDay(place) });
  }
}
