import { findAmong } from '#core/people/findAmong.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import { listWorkspaceChannels } from '../joined/workspaceChannels.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { roleDisplayName } from '../rules/roleDisplayName.ts';
import type { AuditLogEntry } from './auditEntry.ts';

/** What the log needs to know of its community to call everything by its name. */
export type AuditedCommunity = Pick<WorkspaceCommunity, 'name' | 'members' | 'roles' | 'categories'>;

export interface AuditTexts {
  t: Translator<'community'>;
  tMessaging: Translator<'messaging'>;
}

/** Those who have left are known by their ids alone. */
export function namePerson(
  { members }: Pick<WorkspaceCommunity, 'members'>,
  id: string,
  t: Translator<'community'>,
): string {
  if (id === 'system') return 'Corvela';
  const member = findAmong(members, id);
  return member ? `${member.displayName} (@${member.username})` : t('audit.formerMember', { id: id.slice(0, 8) });
}

export function nameTarget(
  { targetType, targetId, reason }: AuditLogEntry,
  community: AuditedCommunity,
  { t, tMessaging }: AuditTexts,
): string | undefined {
  if (!targetId) return undefined;
  const id = targetId.slice(0, 8);
  switch (targetType) {
    case 'channel': {
      const channels = listWorkspaceChannels(community);
      const channel = channels.find(one => one.id === targetId);
      return channel ? `#${channel.name}` : t('audit.deletedChannel', { id });
    }
    case 'member':
    case 'ownership_transfer':
    case 'user':
      return namePerson(community, targetId, t);
    case 'role': {
      const role = community.roles.find(one => one.id === targetId);
      return role ? roleDisplayName(role, tMessaging) : t('audit.deletedRole', { id });
    }
    case 'community':
      return community.name;
    // The action says what it was. Without a reason only the id tells one from another.
    default:
      return reason ? undefined : targetId.slice(0, 12);
  }
}
