import type { Database } from '../../core/database.ts';
import { bucket, rpc } from '../../core/module.ts';
import {
  bool,
  currentTime,
  fail,
  id,
  int,
  json,
  now,
  oneOf,
  type RowOf,
  table,
  text,
  time,
  uuid,
} from '../../core/schema.ts';
import { keepPodcastSettings } from '../audio/podcastEpisodes.ts';
import { keepRadioSettings } from '../audio/radioStation.ts';
import { audit_log } from './auditLog.ts';
import { type Community, communities, communitiesOf, isMember, may, requirePermission } from './communities.ts';

export const community_rules = table(
  {
    id,
    community_id: uuid.refs('communities', 'cascade'),
    title: text,
    body: text,
    position: int,
    required: bool,
    published: bool.default(true),
    created_at: now,
    updated_at: now,
  },
  {
    read: ({ community_id, published }, who, db) =>
      published && (isMember(db, community_id, who.uid) || db(communities).get(community_id)?.visibility === 'public'),
  },
);

/** What people read who think about joining. */
export const listRules = (db: Database, community_id: string) =>
  db(community_rules)
    .where({ community_id, published: true })
    .sort((one, other) => one.position - other.position)
    .map(({ id, title, body, required }) => ({ id, title, body, required }));

/** In the order in which they were founded, and one more than asked for when others follow. */
export const list_current_user_communities_page_v1 = rpc(
  { page_size: int, after_created_at: time.null, after_id: uuid.null },
  ({ db, me }, { page_size, after_created_at: time, after_id }) => {
    const isLater = ({ created_at, id }: Community) =>
      !time || created_at > time || (created_at === time && id > (after_id ?? ''));
    const place = ({ created_at, id }: Community) => created_at + id;
    return communitiesOf(db, me)
      .flatMap(community => db(communities).get(community) ?? [])
      .filter(isLater)
      .sort((one, other) => (place(one) < place(other) ? -1 : 1))
      .slice(0, page_size + 1);
  },
);

interface WrittenRule {
  title: string;
  body: string;
  required: boolean;
}
const next = {
  target_community_id: uuid,
  next_name: text,
  next_description: text.null,
  next_icon_url: text.null,
  next_banner_url: text.null,
  next_visibility: oneOf('public', 'private', 'secret'),
  next_public_read_enabled: bool,
  next_default_notification_level: oneOf('all', 'mentions', 'none'),
  next_rules_enabled: bool,
  next_rules_version: text,
  next_type_settings: json<Record<string, unknown>>(),
  next_rules: json<WrittenRule[]>(),
};

export const update_community_settings = rpc(next, ({ db, me }, args) => {
  if (args.next_visibility === 'secret') fail('SECRET_SETTINGS_REQUIRED');
  return saveSettings(db, me, args);
});
export const update_secret_community_settings = rpc(next, ({ db, me }, args) => saveSettings(db, me, args));

function saveSettings(
  db: Database,
  user: string,
  { target_community_id: id, next_rules, ...args }: RowOf<typeof next>,
) {
  requirePermission(db, user, 'manageCommunity', id);
  const name = args.next_name.trim();
  const isComplete = next_rules.every(({ title, body }) => title.trim() && body.trim());
  if (!name || name.length > 80 || next_rules.length > 10 || !isComplete) fail('COMMUNITY_SETTINGS_INVALID', '23514');
  db(community_rules).delete({ community_id: id });
  for (const [position, { title, body, required }] of next_rules.entries()) {
    db(community_rules).insert({ community_id: id, title, body, required, position });
  }
  const entry = { community_id: id, actor_id: user, action_type: 'community_update' };
  db(audit_log).insert({ ...entry, target_type: 'community', target_id: id });
  const isPublic = args.next_visibility === 'public';
  const kind = db(communities).get(id)?.kind;
  if (kind === 'podcast') keepPodcastSettings(db, id, args.next_type_settings);
  if (kind === 'radio') keepRadioSettings(db, id, args.next_type_settings);
  return db(communities).update(
    { id },
    {
      name,
      description: args.next_description,
      icon_url: args.next_icon_url,
      banner_url: args.next_banner_url,
      visibility: args.next_visibility,
      public_read_enabled: isPublic && args.next_public_read_enabled,
      ...(!isPublic && { discovery_listed: false }),
      default_notification_level: args.next_default_notification_level,
      rules_enabled: args.next_rules_enabled,
      rules_version: args.next_rules_version,
      type_settings: args.next_type_settings,
      updated_at: currentTime(),
    },
  );
}

/** Paths are `<community or "draft">/<icon or banner>/<file>`. */
export const communityBranding = bucket('community-branding', {
  public: true,
  maxBytes: 6_291_456,
  mostPixels: 40_000_000,
  types: ['image/png', 'image/jpeg', 'image/webp'],
  write: (path, who, db) => {
    const [community_id = ''] = path.split('/');
    return community_id === 'draft' ? who.uid !== null : may(db, who.uid, 'manageCommunity', { community_id });
  },
});
