/*
 * Creates, lists, revokes, previews and accepts invitations into secret communities by calling the
 * backend's procedures. What is done in a person's name goes through `call`, which ties the
 * request to the session's user; listing and previewing use the client directly. Accepting needs
 * the preview that was fetched before, because it sends back the versions of the warnings and
 * rules shown there. Failures come back as results with a code, whether the request failed or the
 * reply itself says no.
 */
import { ask } from '#core/backend/ask.ts';
import { callRpcAsSessionUser } from '#core/backend/callRpcAsSessionUser.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { pausedBy } from '#core/flags/pausedBy.ts';
import { renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import { isCommunityKind } from '../records/communityKind.ts';
import { synonyms } from './backend/inviteRefusals.ts';
import { refuseSecretInvite } from './backend/secretInviteRefusals.ts';
import type { InviteAcceptResult, InvitePreview } from './communityInvite.ts';
import { readInviteCode } from './inviteLink.ts';

/** An invitation into a secret community: for one person, once, and not for long. */
export interface SecretInviteRecord {
  readonly id: string;
  readonly recipientUsername: string;
  readonly expiresAt: string;
  readonly acceptedAt: string | null;
  readonly revokedAt: string | null;
}

/** Only its author learns the code, and only once. */
export type NewSecretInvite = SecretInviteRecord & { readonly code: string };

/**
 * A refusal has the same type: with `ok: false` only `code` is read, and the other fields needn't
 * be there.
 */
interface PreviewReply {
  ok?: boolean;
  code?: string;
  communityName: string;
  /**
   * Left `unknown` because it is checked before use; a kind this client doesn't know is shown as
   * `text`.
   */
  communityKind: unknown;
  description: string | null;
  memberCount: number;
  /** Older backends don't say so. */
  foundingCommunity?: boolean;
  expiresAt: string | null;
  warnings: string[];
  warningVersion: string;
  rules: { id: string; title: string; body: string }[];
  rulesVersion: string;
  verification: { emailVerified: boolean; accountSuspended: boolean };
}

/**
 * Every field is optional, so success is judged by `ok` and `communityId` together, and a missing
 * `status` counts as `joined`.
 */
interface AcceptReply {
  ok?: boolean;
  code?: string;
  communityId?: string;
  status?: InviteAcceptResult['status'];
}

/** Invitations into secret communities, where no link lets in whoever holds it. */
export function createSecretCommunityService(backend: ServiceBackend) {
  const { getClient } = backend;

  /** For what may be done in nobody else's name. A plain "no" refuses it as well. */
  const call = <Data>(procedure: string, args: object, failed: string, userId?: string): Promise<ServiceResult<Data>> =>
    ask(
      getClient,
      client => callRpcAsSessionUser(client, userId, procedure, args),
      refuseSecretInvite(failed),
      (reply: Data | false | null) => reply || null,
    );

  return {
    createInvite: async (communityId: string, username: string): Promise<ServiceResult<NewSecretInvite>> =>
      pausedBy('disableInvites') ??
      call(
        'create_secret_community_invite',
        { target_community_id: communityId, recipient_username: username.trim().replace(/^@/, '') },
        'SECRET_INVITE_CREATE_FAILED',
      ),

    // Here `null` means that there are no invitations, so it becomes an empty list and not a
    // failure as in `call`.
    listInvites: (communityId: string): Promise<ServiceResult<readonly SecretInviteRecord[]>> =>
      ask(
        getClient,
        client => client.rpc('list_secret_community_invites', { target_community_id: communityId }),
        refuseSecretInvite('SECRET_INVITE_LIST_FAILED'),
        (invites: SecretInviteRecord[] | null) => invites ?? [],
      ),

    // The backend answers with a plain boolean. `call` turns `false` into `null`, which ends in
    // `SECRET_INVITE_REVOKE_FAILED`, so success is always `true`.
    revokeInvite: (inviteId: string): Promise<ServiceResult<true>> =>
      call('revoke_secret_community_invite', { target_invite_id: inviteId }, 'SECRET_INVITE_REVOKE_FAILED'),

    async previewInvite(text: string): Promise<ServiceResult<InvitePreview>> {
      const raw_credential = readInviteCode(text);
      // Text without a readable code is refused here, before any request.
      if (!raw_credential) return refuseSecretInvite('SECRET_INVITE_INVALID');
      const found = await ask(
        getClient,
        async client => {
          // Both procedures take the same argument, so the fallback differs in name alone.
          const look = (procedure: string) => client.rpc(procedure, { raw_credential });
          const answer = await look('get_secret_invite_founder_preview_v1');
          // Backends that haven't been updated know it by its older name only.
          return answer.error?.code === 'PGRST202' ? look('preview_secret_community_invite') : answer;
        },
        refuseSecretInvite('SECRET_INVITE_INVALID'),
        (reply: PreviewReply | null) => reply,
      );
      if (!found.ok) return found;
      // A request can succeed and still carry a refusal. A missing `ok` counts as success, and a
      // refusal without a code becomes `SECRET_INVITE_INVALID`.
      const { ok, code = 'SECRET_INVITE_INVALID' } = found.data;
      return ok === false ? refuseSecretInvite(code) : { ok: true, data: readPreview(found.data) };
    },

    async acceptInvite(
      text: string,
      { rules, secret }: InvitePreview,
      userId: string,
    ): Promise<ServiceResult<InviteAcceptResult>> {
      // The versions come from the preview the person saw, so the backend can tell which warnings
      // and rules were accepted. The two `true` values are fixed: call this only after the person
      // has agreed to both.
      const args = {
        raw_credential: readInviteCode(text),
        accepted_warning_version: secret?.warningVersion,
        accepted_rules_version: rules?.version,
        accepted_warnings: true,
        accepted_rules: true,
      };
      const fallback = 'SECRET_INVITE_ACCEPT_FAILED';
      const reply = await call<AcceptReply>('accept_secret_community_invite', args, fallback, userId);
      // Renames codes of a failed call by `synonyms`; a refusal inside the reply takes the other
      // path, below.
      if (!reply.ok) return renameRefusal(reply, synonyms);
      const { ok, code, communityId, status = 'joined' } = reply.data;
      // Without a community id there is nowhere to lead the person, so such a reply fails even if
      // `ok` is `true`.
      if (ok === false || !communityId) return refuseSecretInvite(code ?? fallback);
      // Runs after success and before the answer, so whoever acts on the answer finds it already
      // done.
      forgetMembership(backend, communityId);
      return { ok: true, data: { communityId, status } };
    },
  };
}

/**
 * Translates the reply into the preview that ordinary invites use as well. One obstacle is
 * reported at most, and suspension comes first: a suspended account with an unconfirmed email
 * gives `ACCOUNT_SUSPENDED`. A missing `foundingCommunity` becomes `false`.
 */
function readPreview({ verification, ...reply }: PreviewReply): InvitePreview {
  const { warnings, warningVersion, communityKind: kind } = reply;
  return {
    name: reply.communityName,
    kind: isCommunityKind(kind) ? kind : 'text',
    description: reply.description,
    visibility: 'secret',
    memberCount: reply.memberCount,
    isFounding: reply.foundingCommunity === true,
    expiresAt: reply.expiresAt,
    rules: { version: reply.rulesVersion, list: reply.rules },
    secret: {
      warnings,
      warningVersion,
      obstacle: verification.accountSuspended
        ? 'ACCOUNT_SUSPENDED'
        : verification.emailVerified
          ? undefined
          : 'EMAIL_VERIFICATION_REQUIRED',
    },
  };
}

export const secretCommunityService = createSecretCommunityService(serviceBackend);
