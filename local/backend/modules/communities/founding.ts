import { communityTemplates } from '#communities/rules/communityTemplates.ts';
import { users } from '../../core/accountTables.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, fail, type NewRow, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { requireEligible } from '../account/eligibility.ts';
import { keepRadioSettings } from '../audio/radioStation.ts';
import { beginChoices } from '../notifications/choices.ts';
import { followNews } from '../notifications/newsFollowers.ts';
import { isStillKept } from '../people/renaming.ts';
import {
  type Community,
  channel_categories,
  channels,
  communities,
  community_member_roles,
  community_members,
  communityKind,
  type Member,
  roles,
} from './communities.ts';
import { isRestricted } from './memberRestrictions.ts';
import { firstRoles, permissionsUpTo } from './permissions.ts';
import { addMissingSections } from './sections.ts';

/** Addresses that communities had before: for a while they stay theirs, and lead on. */
export const former_community_slugs = table({
  slug: text.pk,
  community_id: uuid.refs('communities', 'cascade'),
  given_up_at: now,
});

export function findBySlug(db: Database, slug: string): Community | undefined {
  const former = db(former_community_slugs).get(slug);
  const isKept = former && isStillKept(former.given_up_at);
  return db(communities).find({ slug }) ?? (isKept ? db(communities).get(former.community_id) : undefined);
}

/** A community with its kind's roles and its owner as the first member. */
export function foundCommunity(db: Database, details: NewRow<(typeof communities)['columns']>): Community {
  const community = db(communities).insert(details);
  for (const { upTo, ...role } of firstRoles[community.kind]) {
    db(roles).insert({
      ...role,
      community_id: community.id,
      permissions: permissionsUpTo(community.kind, upTo),
      is_default: role.system_key === 'member',
      display_order: role.level * 100,
    });
  }
  const owner = db(roles).find({ community_id: community.id, system_key: 'owner' });
  admit(db, community.id, community.owner_id, owner!.id);
  return community;
}

/** The highest role first; without one somebody becomes a plain member. */
export function admit(db: Database, community_id: string, user_id: string, ...held: string[]): Member {
  requireEligible(db, user_id);
  if (isRestricted(db, 'ban', { community_id, user_id })) fail('MEMBER_BANNED', '42501');
  if (!held.length) held.push(db(roles).find({ community_id, is_default: true })?.id ?? fail('DEFAULT_ROLE_MISSING'));
  const member = db(community_members).insert({ community_id, user_id, role_id: held[0] });
  for (const [index, role_id] of held.entries()) {
    db(community_member_roles).insert({ member_id: member.id, role_id, community_id, is_primary: index === 0 });
  }
  beginChoices(db, db(communities).need(community_id), user_id);
  return member;
}

/** What each finished request asked for: a repeated one gets the same community, a changed one is refused. */
export const community_creation_requests = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  request_id: uuid.pk,
  community_id: uuid.refs('communities', 'cascade'),
  details: text,
});

const wishes = {
  target_kind: communityKind,
  target_creation_request_id: uuid,
  community_name: text,
  community_description: text.null,
  community_icon_url: text.null,
  community_accent_color: text,
  community_template_id: text.null,
};

export const create_addressed_community_v1 = rpc(
  {
    ...wishes,
    community_visibility: oneOf('public', 'private', 'secret'),
    community_public_read_enabled: bool,
    requested_slug: text.null,
  },
  ({ db, me }, args) => {
    const community = foundOnce(db, me, args);
    return { ok: true, community, slug: community.slug };
  },
);

/** Has no address, as nobody may find it. */
export const create_secret_community = rpc(wishes, ({ db, me }, args) =>
  foundOnce(db, me, {
    ...args,
    community_visibility: 'secret',
    community_public_read_enabled: false,
    requested_slug: null,
  }),
);

function foundOnce(
  db: Database,
  user_id: string,
  { target_creation_request_id: request_id, ...args }: Wishes & { target_creation_request_id: string },
): Community {
  if (args.community_visibility === 'secret' && !hasConfirmedEmail(db, user_id)) fail('EMAIL_VERIFICATION_REQUIRED');
  const details = JSON.stringify(args);
  const earlier = db(community_creation_requests).find({ user_id, request_id });
  if (earlier && earlier.details !== details) fail('COMMUNITY_CREATION_KEY_CONFLICT');
  const community = earlier ? db(communities).need(earlier.community_id) : create(db, user_id, args);
  db(community_creation_requests).upsert({ user_id, request_id, community_id: community.id, details });
  return community;
}

interface Wishes {
  target_kind: Community['kind'];
  community_name: string;
  community_description: string | null;
  community_icon_url: string | null;
  community_accent_color: string;
  community_visibility: Community['visibility'];
  community_public_read_enabled: boolean;
  community_template_id: string | null;
  requested_slug: string | null;
}

function create(db: Database, owner_id: string, wishes: Wishes): Community {
  const name = wishes.community_name.trim();
  const slug = wishes.requested_slug?.toLowerCase() ?? null;
  if (!name || name.length > 80) fail('COMMUNITY_NAME_INVALID', '23514');
  if (slug && findBySlug(db, slug)) fail('SLUG_TAKEN', '23505');
  const community = foundCommunity(db, {
    owner_id,
    name,
    slug,
    kind: wishes.target_kind,
    description: wishes.community_description,
    icon_url: wishes.community_icon_url,
    accent_color: wishes.community_accent_color,
    visibility: wishes.community_visibility,
    public_read_enabled: wishes.community_visibility === 'public' && wishes.community_public_read_enabled,
  });
  if (community.kind === 'text') addChannels(db, community.id, wishes.community_template_id);
  else addMissingSections(db, community.id);
  if (community.kind === 'radio') keepRadioSettings(db, community.id, {});
  return community;
}

/** The channels of the template that the application shows in advance. */
function addChannels(db: Database, community_id: string, template_id: string | null): void {
  const template =
    communityTemplates.find(({ id }) => id === (template_id ?? 'custom')) ?? fail('COMMUNITY_TEMPLATE_INVALID');
  for (const [position, category] of template.categories.entries()) {
    const { id: category_id } = db(channel_categories).insert({ community_id, name: category.name, position });
    for (const [place, { isPrivate = false, ...channel }] of category.channels.entries()) {
      const visibility = { is_private: isPrivate, public_read_enabled: !isPrivate };
      db(channels).insert({ ...channel, ...visibility, community_id, category_id, position: place });
    }
  }
  followNews(db, { community_id });
}

const hasConfirmedEmail = (db: Database, id: string) => db(users).get(id)?.email_confirmed_at != null;

/** Whether somebody may found a secret community. */
export const get_secret_community_email_eligibility = rpc({}, ({ db, me }) => {
  const isConfirmed = hasConfirmedEmail(db, me);
  const restrictions = { account_suspended: false, creation_restricted: false };
  return [{ eligible: isConfirmed, email_verified: isConfirmed, ...restrictions, reason: null }];
});
