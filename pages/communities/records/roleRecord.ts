import { isRecord } from '#core/values/isRecord.ts';

export interface CommunityRoleRecord {
  readonly id: string;
  readonly name: string;
  readonly color: string;
  /** Higher levels rank above lower ones: the owner's role stands at 100, all others below. */
  readonly level: number;
  /** The permissions that the role grants. A newer backend may know more of them than this version. */
  readonly capabilities: readonly string[];
  /** All permissions as stored, also the refused ones. */
  readonly permissionValues: Readonly<Record<string, boolean>>;
  /** Null for a role that the community made itself. */
  readonly systemKey: 'owner' | 'admin' | 'moderator' | 'member' | null;
  /** What somebody holds who was given no role. */
  readonly isDefault: boolean;
  readonly permissionsVersion: number;
  readonly icon?: string | undefined;
  readonly displayOrder: number;
}

export const roleSelectColumns =
  'id, community_id, name, color, level, permissions, system_key, is_default, permissions_version, icon, display_order';

export interface RoleRow {
  id: string;
  name: string;
  color: string;
  level: number;
  permissions: unknown;
  system_key: CommunityRoleRecord['systemKey'];
  is_default: boolean;
  permissions_version?: number | null;
  icon?: unknown;
  display_order?: number | null;
}

export function mapRoleRow(row: RoleRow): CommunityRoleRecord {
  const values = isRecord(row.permissions) ? row.permissions : {};
  return {
    id: row.id,
    name: row.name,
    color: row.color,
    level: row.level,
    capabilities: Object.keys(values).filter(key => values[key] === true),
    permissionValues: Object.fromEntries(Object.entries(values).map(([key, value]) => [key, value === true])),
    systemKey: row.system_key,
    isDefault: row.is_default,
    permissionsVersion: row.permissions_version ?? 2,
    ...(typeof row.icon === 'string' && { icon: row.icon }),
    displayOrder: row.display_order ?? row.level * 100,
  };
}
