import { noBackend, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { firstRow } from '../backend/firstRow.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import { reportedFailure } from '../backend/reportedFailure.ts';
import { readInviteRefusal, refuseInvite } from './backend/inviteRefusals.ts';
import { type InviteRow, type PreviewRow, readInvite, readPreview } from './backend/inviteRows.ts';
import type { CommunityInvite, InviteAcceptance, InvitePreview, NewCommunityInvite } from './communityInvite.ts';
import { demoInvites } from './demo/demoInvites.ts';
import { readInviteCode } from './inviteLink.ts';

export interface InviteWishes {
  readonly communityId: string;
  /** 1 to 100; null for any number. */
  readonly maxUses: number | null;
  /** 1 to 30; null when it never ends. */
  readonly days: number | null;
  readonly label: string;
}

const dayLength = 86_400_000;
const isWithin = (value: number | null, most: number) =>
  value === null || (Number.isInteger(value) && value >= 1 && value <= most);

/** Links that let people into a community. */
export function createCommunityInviteService(backend: ServiceBackend) {
  const { getClient, isDemo } = backend;
  return {
    async createInvite({
      communityId,
      maxUses,
      days,
      label,
    }: InviteWishes): Promise<ServiceResult<NewCommunityInvite>> {
      if (!isWithin(maxUses, 100)) {
        return failure('INVITE_LIMIT_INVALID', 'Maximum uses must be a whole number from 1 to 100.');
      }
      if (!isWithin(days, 30)) {
        return failure('INVITE_EXPIRY_INVALID', 'Expiry must be a whole number from 1 to 30 days.');
      }
      const expiresAt = days === null ? null : new Date(Date.now() + days * dayLength).toISOString();
      const campaign = label.trim().slice(0, 80) || null;
      if (isDemo) return { ok: true, data: demoInvites.create({ communityId, maxUses, expiresAt, label: campaign }) };
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('create_community_invite', {
        target_community_id: communityId,
        target_max_uses: maxUses,
        target_expires_at: expiresAt,
        target_campaign_label: campaign,
      });
      const row = firstRow<InviteRow & { code: string }>(data);
      if (error || !row) return reportedFailure('INVITE_CREATE_FAILED', 'Corvela could not create this invite.', error);
      return { ok: true, data: { ...readInvite(row), code: row.code } };
    },

    /** The newest first, without their codes. */
    async listInvites(communityId: string): Promise<ServiceResult<readonly CommunityInvite[]>> {
      if (isDemo) return { ok: true, data: demoInvites.list(communityId) };
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('list_community_invite_campaigns', { target_community_id: communityId });
      if (error) return reportedFailure('INVITE_LIST_FAILED', 'Corvela could not load invite campaigns.', error);
      const invites = ((data ?? []) as InviteRow[]).map(readInvite);
      return { ok: true, data: invites.sort((one, other) => (one.createdAt < other.createdAt ? 1 : -1)) };
    },

    async revokeInvite(inviteId: string): Promise<ServiceResult<CommunityInvite>> {
      if (isDemo) return demoInvites.revoke(inviteId);
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('revoke_community_invite', { target_invite_id: inviteId });
      const row = firstRow<InviteRow>(data);
      if (error || !row) return reportedFailure('INVITE_REVOKE_FAILED', 'Corvela could not revoke this invite.', error);
      return { ok: true, data: readInvite(row) };
    },

    /** Takes what somebody pasted, also a whole link. */
    async previewInvite(text: string): Promise<ServiceResult<InvitePreview>> {
      const code = readInviteCode(text);
      if (!code) return refuseInvite('INVITE_INVALID');
      if (isDemo) return demoInvites.preview(code);
      const client = getClient();
      if (!client) return noBackend();
      const ask = (procedure: string) => client.rpc(procedure, { invite_code: code });
      const answer = await ask('get_community_invite_founder_preview_v1');
      // Backends that haven't been updated know it by its older name only.
      const { data, error } =
        answer.error?.code === 'PGRST202' ? await ask('get_community_invite_rules_preview') : answer;
      const row = firstRow<PreviewRow>(data);
      return error || !row ? readInviteRefusal(error?.message) : readPreview(row);
    },

    /** Holds only for the rules that were shown, and for the person who read them. */
    async acceptInvite(
      text: string,
      { rules }: InvitePreview,
      userId: string,
    ): Promise<ServiceResult<InviteAcceptance>> {
      const code = readInviteCode(text);
      if (!code) return refuseInvite('INVITE_INVALID');
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('accept_community_invite_with_rules', {
        invite_code: code,
        accepted_rules_version: rules?.version ?? null,
        accepted_rules_digest: rules?.digest ?? null,
        expected_user_id: userId,
      });
      const row = firstRow<{ community_id: string; acceptance_status: InviteAcceptance['status'] }>(data);
      if (error || !row) return readInviteRefusal(error?.message);
      forgetMembership(backend, row.community_id);
      return { ok: true, data: { communityId: row.community_id, status: row.acceptance_status } };
    },
  };
}

export const communityInviteService = createCommunityInviteService(serviceBackend);
