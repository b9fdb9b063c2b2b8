import { mockCommunities } from '#core/demo/mockCommunities.ts';
import { demoPeople, demoUserId } from '#core/demo/mockMembers.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { refuseInvite } from '../backend/inviteRefusals.ts';
import { getInviteStatus, type InvitePreview, type NewCommunityInvite } from '../communityInvite.ts';

const key = 'zuvan:community-invites:v1';
const refusals = { revoked: 'INVITE_REVOKED', expired: 'INVITE_EXPIRED', exhausted: 'INVITE_EXHAUSTED' } as const;

function read(): readonly NewCommunityInvite[] {
  const stored = localPageStorage.readJson(key);
  return isRecord(stored) && Array.isArray(stored.records) ? stored.records : [];
}
const write = (records: readonly NewCommunityInvite[]) => localPageStorage.writeJson(key, { records });

/** The links into communities of the demo data, kept on this device. */
export const demoInvites = {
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
    const invite = read().find(one => one.code === code);
    const community = mockCommunities.find(({ id }) => id === invite?.communityId);
    if (!invite || !community) return refuseInvite('INVITE_INVALID');
    const status = getInviteStatus(invite);
    if (status !== 'active') return refuseInvite(refusals[status]);
    const { id: communityId, name, description, visibility, members } = community;
    const { expiresAt } = invite;
    const shown = { communityId, name, description, visibility, memberCount: members.length, expiresAt, rules: null };
    return { ok: true, data: shown satisfies InvitePreview } as const;
  },
};
