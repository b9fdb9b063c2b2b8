import { mockCommunities } from '#core/demo/mockCommunities.ts';
import { demoPeople, demoUserId } from '#core/demo/mockMembers.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { refuseInvite, refuseUnusable } from '../backend/inviteRefusals.ts';
import type { InvitePreview, NewCommunityInvite } from '../communityInvite.ts';

const key = 'zuvan:community-invites:v1';

function read(): readonly NewCommunityInvite[] {
  const stored = localPageStorage.readJson(key);
  return isRecord(stored) && Array.isArray(stored.records) ? stored.records : [];
}
const write = (records: readonly NewCommunityInvite[]) => localPageStorage.writeJson(key, { records });

function find(code: string): ServiceResult<NewCommunityInvite> {
  const invite = read().find(one => one.code === code);
  return invite ? { ok: true, data: invite } : refuseInvite('INVITE_INVALID');
}

/** The links into communities of the demo data, kept on this device. */
export const demoInvites = {
  find,

  create(wishes: Pick<NewCommunityInvite, 'communityId' | 'maxUses' | 'expiresAt' | 'label'>): NewCommunityInvite {
    const invite = {
      ...wishes,
      id: `invite-${crypto.randomUUID()}`,
      code: crypto.randomUUID(),
      createdBy: demoUserId,
      creatorName: demoPeople.me.displayName,
      uses: 0,
      revokedAt: null,
      lastUsedAt: null,
      createdAt: new Date().toISOString(),
    };
    write([...read(), invite]);
    return invite;
  },

  /** The newest first. */
  list: (communityId: string) =>
    read()
      .filter(invite => invite.communityId === communityId)
      .reverse(),

  revoke(inviteId: string) {
    const found = read().find(({ id }) => id === inviteId);
    if (!found) return refuseInvite('INVITE_INVALID');
    const revoked = { ...found, revokedAt: found.revokedAt ?? new Date().toISOString() };
    write(read().map(invite => (invite.id === inviteId ? revoked : invite)));
    return { ok: true, data: revoked } as const;
  },

  /** Whoever looks at the demo is in all of its communities, so there are no rules left to accept. */
  preview(code: string) {
    const invite = find(code);
    const community = mockCommunities.find(({ id }) => invite.ok && id === invite.data.communityId);
    if (!invite.ok || !community) return refuseInvite('INVITE_INVALID');
    const refusal = refuseUnusable(invite.data);
    if (refusal) return refusal;
    const { id: communityId, name, description, visibility, members } = community;
    const { expiresAt } = invite.data;
    const shown = {
      communityId,
      name,
      description,
      visibility,
      memberCount: members.length,
      expiresAt,
      rules: null,
      isFounding: false,
    };
    return { ok: true, data: shown satisfies InvitePreview } as const;
  },
};
