import { ask } from '#core/backend/ask.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { pausedBy } from '#core/flags/pausedBy.ts';
import { cutText } from '#core/values/cutText.ts';
import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import { refuseInvite, refuseUnusable, synonyms } from './backend/inviteRefusals.ts';
import { type InviteRecord, type PreviewRow, readInvite, readPreview } from './backend/inviteRows.ts';
import type {
  CommunityInviteRecord,
  InviteAcceptResult,
  InviteCampaignRecord,
  InvitePreview,
} from './communityInvite.ts';
import { readInviteCode } from './inviteLink.ts';

export interface InviteWishes {
  readonly communityId: string;
  /** 1 to 100; null for any number. */
  readonly maxUses: number | null;
  /** 1 to 30; null when it never ends. */
  readonly days: number | null;
  readonly label: string;
}

type NewInviteRow = InviteRecord & { code: string };
const readNewInvite = (row: NewInviteRow): CommunityInviteRecord => ({ ...readInvite(row), code: row.code });
const inviteColumns =
  'id, community_id, code, created_by, max_uses, uses, expires_at, revoked_at, created_at, campaign_label, last_used_at';

interface AcceptanceRow {
  community_id: string;
  acceptance_status: InviteAcceptResult['status'];
}

const refusals = {
  create: failure('INVITE_CREATE_FAILED', 'Corvela could not create this invite.'),
  list: failure('INVITE_LIST_FAILED', 'Corvela could not load invite campaigns.'),
  revoke: failure('INVITE_REVOKE_FAILED', 'Corvela could not revoke this invite.'),
};
const acceptFailed = refuseInvite('INVITE_ACCEPT_FAILED');

const dayLength = 86_400_000;
const isWithin = (value: number | null, most: number) =>
  value === null || (Number.isInteger(value) && value >= 1 && value <= most);

/** Links that let people into a community. */
export function createCommunityInviteService(backend: ServiceBackend) {
  const { getClient } = backend;
  return {
    async createInvite({
      communityId,
      maxUses,
      days,
      label,
    }: InviteWishes): Promise<ServiceResult<CommunityInviteRecord>> {
      const paused = pausedBy('disableInvites');
      if (paused) return paused;
      if (!isWithin(maxUses, 100)) {
        return failure('INVITE_LIMIT_INVALID', 'Maximum uses must be a whole number from 1 to 100.');
      }
      if (!isWithin(days, 30)) {
        return failure('INVITE_EXPIRY_INVALID', 'Expiry must be a whole number from 1 to 30 days.');
      }
      const expiresAt = days === null ? null : new Date(serverClock.now() + days * dayLength).toISOString();
      const campaign = cutText(label.trim(), 80) || null;
      const invite = {
        target_community_id: communityId,
        target_max_uses: maxUses,
        target_expires_at: expiresAt,
        target_campaign_label: campaign,
      };
      return ask(
        getClient,
        client => client.rpc('create_community_invite', invite),
        refusals.create,
        (reply: NewInviteRow | NewInviteRow[] | null) => {
          const row = firstRow(reply);
          return row && readNewInvite(row);
        },
      );
    },

    /** One's own invitation as it is now, as long as people can join with it. Takes a link as well. */
    async getInviteByCode(text: string): Promise<ServiceResult<CommunityInviteRecord>> {
      const code = readInviteCode(text);
      if (!code) return refuseInvite('INVITE_INVALID');
      const found = await ask(
        getClient,
        client => client.from('community_invites').select(inviteColumns).eq('code', code).maybeSingle<NewInviteRow>(),
        refuseInvite('INVITE_INVALID'),
        row => row && readNewInvite(row),
      );
      return found.ok ? (refuseUnusable(found.data) ?? found) : found;
    },

    /** The newest first, without their codes. */
    async listInvites(communityId: string): Promise<ServiceResult<readonly InviteCampaignRecord[]>> {
      return ask(
        getClient,
        client => client.rpc('list_community_invite_campaigns', { target_community_id: communityId }),
        refusals.list,
        (rows: InviteRecord[] | null) =>
          (rows ?? []).map(readInvite).sort((one, other) => Date.parse(other.createdAt) - Date.parse(one.createdAt)),
      );
    },

    async revokeInvite(inviteId: string): Promise<ServiceResult<InviteCampaignRecord>> {
      return ask(
        getClient,
        client => client.rpc('revoke_community_invite', { target_invite_id: inviteId }),
        refusals.revoke,
        (reply: InviteRecord | InviteRecord[] | null) => {
          const row = firstRow(reply);
          return row && readInvite(row);
        },
      );
    },

    /** Takes what somebody pasted, also a whole link. */
    async previewInvite(text: string): Promise<ServiceResult<InvitePreview>> {
      const code = readInviteCode(text);
      if (!code) return refuseInvite('INVITE_INVALID');
      const found = await ask(
        getClient,
        async client => {
          const look = (procedure: string) => client.rpc(procedure, { invite_code: code });
          const answer = await look('get_community_invite_founder_preview_v1');
          // Backends that haven't been updated know it by its older name only.
          return answer.error?.code === 'PGRST202' ? look('get_community_invite_rules_preview') : answer;
        },
        acceptFailed,
        (reply: PreviewRow | PreviewRow[] | null) => firstRow(reply),
      );
      return found.ok ? readPreview(found.data) : renameRefusal(found, synonyms);
    },

    /** Holds only for the rules that were shown, and for the person who read them. */
    async acceptInvite(
      text: string,
      { rules }: InvitePreview,
      userId: string,
    ): Promise<ServiceResult<InviteAcceptResult>> {
      const code = readInviteCode(text);
      if (!code) return refuseInvite('INVITE_INVALID');
      const paused = pausedBy('disableInvites');
      if (paused) return paused;
      const acceptance = {
        invite_code: code,
        accepted_rules_version: rules?.version ?? null,
        accepted_rules_digest: rules?.digest ?? null,
        expected_user_id: userId,
      };
      const accepted = await ask(
        getClient,
        client => client.rpc('accept_community_invite_with_rules', acceptance),
        acceptFailed,
        (reply: AcceptanceRow | AcceptanceRow[] | null) => {
          const row = firstRow(reply);
          return row && { communityId: row.community_id, status: row.acceptance_status };
        },
      );
      if (accepted.ok) forgetMembership(backend, accepted.data.communityId);
      return renameRefusal(accepted, synonyms);
    },
  };
}

export type CommunityInviteService = ReturnType<typeof createCommunityInviteService>;

export const communityInviteService = createCommunityInviteService(serviceBackend);
