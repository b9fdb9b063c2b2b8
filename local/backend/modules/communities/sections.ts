import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, id, int, now, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';
import { communities, isMember, may, requirePermission } from './communities.ts';
import { move } from './order.ts';

/** What radio and podcast communities have in place of channels. */
export const community_structure_sections = table({
  id,
  community_id: uuid.refs('communities', 'cascade'),
  community_kind: oneOf('radio', 'podcast'),
  section_type: text,
  label: text,
  position: int,
  visibility: oneOf('public', 'members', 'managers'),
  is_enabled: bool.default(true),
  is_required: bool,
  created_at: now,
  updated_at: now,
});
type Section = Row<typeof community_structure_sections>;

const templates = {
  text: [],
  radio: [
    ['radio_programs', 'Programs', 'public', true],
    ['radio_schedule', 'Schedule', 'public', true],
    ['radio_hosts', 'Hosts', 'members', false],
    ['radio_listener_chat', 'Listener chat', 'members', false],
  ],
  podcast: [
    ['podcast_series', 'Series', 'public', true],
    ['podcast_episodes', 'Episodes', 'public', true],
    ['podcast_drafts', 'Drafts', 'managers', false],
    ['podcast_publishers', 'Publishers', 'members', false],
    ['podcast_listener_discussion', 'Listener discussion', 'members', false],
  ],
} as const;

function sectionsOf(db: Database, community_id: string): Section[] {
  const sections = db(community_structure_sections).where({ community_id });
  return sections.sort((one, other) => one.position - other.position);
}

/** Adds those of the kind's sections that the community lacks, at the end. */
export function addMissingSections(db: Database, community_id: string): void {
  const kind = db(communities).get(community_id)?.kind ?? 'text';
  const existing = new Set(sectionsOf(db, community_id).map(section => section.section_type));
  for (const [section_type, label, visibility, is_required] of templates[kind]) {
    if (kind === 'text' || existing.has(section_type)) continue;
    const section = { community_id, community_kind: kind, section_type, label, visibility, is_required };
    db(community_structure_sections).insert({ ...section, position: sectionsOf(db, community_id).length });
  }
}

export const list_community_structure_sections = rpc({ target_community_id: uuid }, ({ db, me }, args) => {
  const community_id = args.target_community_id;
  const seen = {
    public: true,
    members: isMember(db, community_id, me),
    managers: may(db, me, 'manageCommunity', { community_id }),
  };
  return sectionsOf(db, community_id).filter(section => seen[section.visibility]);
});

function requireSection(db: Database, user: string, id: string): Section {
  const section = db(community_structure_sections).get(id) ?? fail('SECTION_NOT_FOUND');
  requirePermission(db, user, 'manageCommunity', section.community_id);
  return section;
}

export const update_community_structure_section = rpc(
  {
    target_section_id: uuid,
    next_label: text,
    next_visibility: oneOf('public', 'members', 'managers'),
    next_enabled: bool,
  },
  ({ db, me }, args) => {
    const section = requireSection(db, me, args.target_section_id);
    const label = args.next_label.trim();
    if (!label || (section.is_required && !args.next_enabled)) fail('SECTION_INVALID', '23514');
    const changes = {
      label,
      visibility: args.next_visibility,
      is_enabled: args.next_enabled,
      updated_at: currentTime(),
    };
    return db(community_structure_sections).update({ id: section.id }, changes);
  },
);

export const move_community_structure_section = rpc(
  { target_section_id: uuid, move_direction: oneOf('up', 'down') },
  ({ db, me }, args) => {
    const { id, community_id } = requireSection(db, me, args.target_section_id);
    for (const [position, section] of move(sectionsOf(db, community_id), id, args.move_direction)) {
      db(community_structure_sections).update({ id: section }, { position });
    }
  },
);

export const delete_community_structure_section = rpc({ target_section_id: uuid }, ({ db, me }, args) => {
  const { id, is_required } = requireSection(db, me, args.target_section_id);
  if (is_required) fail('SECTION_REQUIRED');
  db(community_structure_sections).delete({ id });
});

export const restore_community_structure_defaults = rpc({ target_community_id: uuid }, ({ db, me }, args) => {
  requirePermission(db, me, 'manageCommunity', args.target_community_id);
  addMissingSections(db, args.target_community_id);
});
