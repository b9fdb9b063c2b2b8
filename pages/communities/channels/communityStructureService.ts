import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { cutText } from '#core/values/cutText.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { firstRow } from '../backend/firstRow.ts';
import type { CommunityPermissionKey } from '../rules/permissionCatalogue.ts';
import { type CommunitySection, mapSectionRow, type SectionedKind, type SectionRow } from './communitySection.ts';
import { createDemoSections } from './demo/demoSections.ts';

/** A refusal is a sentence that screens show as it is. */
export type StructureAnswer<Data> = { ok: true; data: Data } | { ok: false; error: string };
export type Direction = 'up' | 'down';

export interface ChannelPermissionOverride {
  readonly roleId: string;
  readonly permission: CommunityPermissionKey;
  readonly effect: 'allow' | 'deny';
}

export interface ChannelOverrideChange {
  communityId: string;
  channelId: string;
  roleId: string;
  permission: CommunityPermissionKey;
  /** "inherit" takes the override away: the role's own permission counts again. */
  effect: 'allow' | 'deny' | 'inherit';
}

type Answer<Data> = Promise<StructureAnswer<Data>>;

const done = <Data>(data: Data): StructureAnswer<Data> => ({ ok: true, data });
const refuse = (error: string) => ({ ok: false, error }) as const;

export function createCommunityStructureService({ getClient, isDemo }: ServiceBackend) {
  const demoSections = createDemoSections();
  const demoOverrides = new Map<string, readonly ChannelPermissionOverride[]>();

  async function call<Reply>(procedure: string, args: object): Answer<Reply | null> {
    const client = getClient();
    if (!client) return refuse('Community structure storage is unavailable.');
    const { data, error } = await client.rpc(procedure, args);
    return error ? refuse(error.message) : done(data);
  }

  /** For changes that answer nothing. With the demo data the page alone makes them. */
  async function change(procedure: string, ids: { Channel?: string; Category: string }, args: object): Answer<true> {
    if (isDemo) return done(true);
    const unknown = Object.entries(ids).find(([, id]) => !isUuid(id.trim()));
    if (unknown) return refuse(`${unknown[0]} is out of sync. Refresh the community and try again.`);
    const answer = await call(procedure, args);
    return answer.ok ? done(true) : answer;
  }

  async function listSections(communityId: string, kind: SectionedKind): Answer<readonly CommunitySection[]> {
    if (isDemo) return done(demoSections.list(communityId, kind));
    const answer = await call<SectionRow[]>('list_community_structure_sections', { target_community_id: communityId });
    if (!answer.ok) return answer;
    const rows = Array.isArray(answer.data) ? answer.data : [];
    return done(rows.map(mapSectionRow).filter(section => section.communityKind === kind));
  }

  return {
    listSections,

    async updateSection(
      section: CommunitySection,
      changes: Partial<Pick<CommunitySection, 'label' | 'visibility' | 'isEnabled'>>,
    ): Answer<CommunitySection> {
      const { label, visibility, isEnabled } = { ...section, ...changes };
      if (section.isRequired && !isEnabled) {
        return refuse('Required sections cannot be disabled without a recovery path.');
      }
      if (isDemo) return done(demoSections.update(section, { label: label.trim(), visibility, isEnabled }));
      const answer = await call<SectionRow | SectionRow[]>('update_community_structure_section', {
        target_section_id: section.id,
        next_label: label,
        next_visibility: visibility,
        next_enabled: isEnabled,
      });
      if (!answer.ok) return answer;
      const row = firstRow(answer.data);
      return row ? done(mapSectionRow(row)) : refuse('The section was not returned after update.');
    },

    async moveSection(section: CommunitySection, direction: Direction): Answer<readonly CommunitySection[]> {
      if (isDemo) return done(demoSections.move(section, direction));
      const answer = await call('move_community_structure_section', {
        target_section_id: section.id,
        move_direction: direction,
      });
      return answer.ok ? listSections(section.communityId, section.communityKind) : answer;
    },

    async deleteSection(section: CommunitySection): Answer<string> {
      if (section.isRequired) return refuse('Required sections cannot be deleted. Keep the recovery route available.');
      if (isDemo) {
        demoSections.remove(section);
        return done(section.id);
      }
      const answer = await call('delete_community_structure_section', { target_section_id: section.id });
      return answer.ok ? done(section.id) : answer;
    },

    async restoreDefaultSections(communityId: string, kind: SectionedKind): Answer<readonly CommunitySection[]> {
      if (isDemo) return done(demoSections.restore(communityId, kind));
      const answer = await call('restore_community_structure_defaults', { target_community_id: communityId });
      return answer.ok ? listSections(communityId, kind) : answer;
    },

    async createTextCategory(
      communityId: string,
      given: string,
    ): Answer<{ id: string; name: string; position: number }> {
      const name = cutText(given.trim(), 80);
      if (!name) return refuse('Category name is required.');
      if (isDemo) return done({ id: `local-category-${crypto.randomUUID()}`, name, position: 999 });
      const answer = await call<{ id: string; name: string; position: number }[]>('create_managed_category', {
        target_community_id: communityId,
        category_name: name,
      });
      if (!answer.ok) return answer;
      const row = firstRow(answer.data);
      return row
        ? done({ id: row.id, name: row.name, position: row.position })
        : refuse('The category was not returned after creation.');
    },

    async renameTextCategory(communityId: string, categoryId: string, name: string): Answer<true> {
      if (!name.trim()) return refuse('Category name is required.');
      return change(
        'rename_managed_category',
        { Category: categoryId },
        { target_category_id: categoryId, category_name: name.trim(), expected_community_id: communityId },
      );
    },

    deleteTextCategory: (communityId: string, categoryId: string): Answer<true> =>
      change(
        'delete_managed_category',
        { Category: categoryId },
        { target_category_id: categoryId, expected_community_id: communityId },
      ),

    moveTextCategory: (communityId: string, categoryId: string, direction: Direction): Answer<true> =>
      change(
        'move_managed_category',
        { Category: categoryId },
        { target_category_id: categoryId, expected_community_id: communityId, move_direction: direction },
      ),

    moveTextChannel: (communityId: string, categoryId: string, channelId: string, direction: Direction): Answer<true> =>
      change(
        'move_managed_channel',
        { Channel: channelId, Category: categoryId },
        {
          target_channel_id: channelId,
          expected_community_id: communityId,
          expected_category_id: categoryId,
          move_direction: direction,
        },
      ),

    async listChannelOverrides(communityId: string, channelId: string): Answer<readonly ChannelPermissionOverride[]> {
      if (isDemo) return done(demoOverrides.get(`${communityId}:${channelId}`) ?? []);
      const answer = await call<OverrideRow[]>('list_community_permission_overrides_for_scope', {
        target_community_id: communityId,
        target_scope_type: 'channel',
        target_scope_id: channelId,
      });
      if (!answer.ok) return answer;
      return done(
        (answer.data ?? []).map(row => ({ roleId: row.role_id, permission: row.permission_key, effect: row.effect })),
      );
    },

    async setChannelOverride(override: ChannelOverrideChange): Answer<true> {
      const { communityId, channelId, roleId, permission, effect } = override;
      if (isDemo) {
        const key = `${communityId}:${channelId}`;
        const others = (demoOverrides.get(key) ?? []).filter(
          one => one.roleId !== roleId || one.permission !== permission,
        );
        demoOverrides.set(key, effect === 'inherit' ? others : [...others, { roleId, permission, effect }]);
        return done(true);
      }
      const answer = await call('set_community_permission_override', {
        target_community_id: communityId,
        target_role_id: roleId,
        target_scope_type: 'channel',
        target_scope_id: channelId,
        target_permission: permission,
        target_effect: effect,
        change_reason: 'Updated channel access override from community management.',
      });
      return answer.ok ? done(true) : answer;
    },
  };
}

interface OverrideRow {
  role_id: string;
  permission_key: CommunityPermissionKey;
  effect: ChannelPermissionOverride['effect'];
}

export const communityStructureService = createCommunityStructureService(serviceBackend);
