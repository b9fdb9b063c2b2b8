import { keysOf } from '#core/values/keysOf.ts';
import type { CommunityKind } from '../../records/communityKind.ts';
import type { CommunityPermissionKey } from '../../rules/communityPermissionCatalog.ts';
import { type CommunityAccess, hasCommunityPermission } from '../../rules/communityPermissions.ts';
import { getRoleCeiling } from '../../rules/roleHierarchy.ts';
import { ROLE_COLOR_PALETTE } from '../look/roleLook.ts';
import type { RoleDraft } from '../roleDraft.ts';

/** What somebody has changed of a role and not saved. All the rest follows the stored role, whoever changes that. */
export interface RoleEdits extends Partial<Omit<RoleDraft, 'capabilities'>> {
  /** Permissions given or taken. */
  readonly granted?: Readonly<Record<string, boolean>>;
}

export function applyEdits(role: RoleDraft, { granted = {}, ...edits }: RoleEdits): RoleDraft {
  const kept = role.capabilities.filter(key => granted[key] !== false);
  const added = Object.keys(granted).filter(key => granted[key] && !kept.includes(key));
  return { ...role, ...edits, capabilities: [...kept, ...added] };
}

export function differs(role: RoleDraft, { granted = {}, ...edits }: RoleEdits): boolean {
  const fields = keysOf(edits);
  return (
    fields.some(field => edits[field] !== role[field]) ||
    Object.keys(granted).some(key => granted[key] !== role.capabilities.includes(key))
  );
}

/** The highest level that somebody can give a role. Below zero for people who can give none. */
export const getHighestLevel = (access: CommunityAccess): number => Math.min(getRoleCeiling(access), 100) - 1;

const firstPermissions: Record<CommunityKind, readonly CommunityPermissionKey[]> = {
  text: ['viewChannel', 'sendMessages', 'addReactions', 'joinVoice', 'speakInVoice'],
  radio: ['viewRadioContent', 'listenRadio'],
  podcast: ['viewPodcastContent', 'listenPodcasts', 'commentOnPodcasts', 'reactToPodcasts'],
};

/** Begins with what most people should be able to do, as far as the person can give it. */
export const createRoleDraft = (name: string, kind: CommunityKind, access: CommunityAccess): RoleDraft => ({
  name,
  color: ROLE_COLOR_PALETTE[0],
  level: Math.max(0, Math.min(getHighestLevel(access), 50)),
  capabilities: firstPermissions[kind].filter(key => hasCommunityPermission(access, key)),
});
