/*
 * Handles invitations into secret communities from creation to acceptance, with each method ending
 * in a result that holds either data or a refusal. Creating, revoking and accepting share `call`,
 * which reads an access token and attaches it to that one request; listing and previewing ask the
 * client directly. The preview has to come before accepting, which returns the versions of
 * warnings and rules found in it. The code is taken out of whatever text was pasted, for both
 * steps.
 */
import { noBackend, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { forgetMembership } from '../backend/forgetMembership.ts';
import { readAccessToken } from '../backend/readAccessToken.ts';
import { refuseInvite } from './backend/inviteRefusals.ts';
import { readSecretRefusal, refuseSecretInvite } from './backend/secretInviteRefusals.ts';
import type { InviteAcceptance, InvitePreview } from './communityInvite.ts';
import { readInviteCode } from './inviteLink.ts';

/** An invitation into a secret community: for one person, once, and not for long. */
export interface SecretInvite {
  readonly id: string;
  readonly recipientUsername: string;
  readonly expiresAt: string;
  readonly acceptedAt: string | null;
  readonly revokedAt: string | null;
}

/** Only its author learns the code, and only once. */
export type NewSecretInvite = SecretInvite & { readonly code: string };

/**
 * Describes acceptance and refusal in one type. When `ok` is `false`, nothing but `code` is used,
 * so the required fields may be absent then.
 */
interface PreviewReply {
  ok?: boolean;
  code?: string;
  communityName: string;
  description: string | null;
  memberCount: number;
  expiresAt: string | null;
  warnings: string[];
  warningVersion: string;
  rules: { id: string; title: string; body: string }[];
  rulesVersion: string;
  verification: { emailVerified: boolean; accountSuspended: boolean };
}

/**
 * Nothing here is certain to be present; `acceptInvite` decides from `ok` and `communityId`
 * whether it worked.
 */
interface AcceptReply {
  ok?: boolean;
  code?: string;
  communityId?: string;
  status?: InviteAcceptance['status'];
}

/** Invitations into secret communities, where no link lets in whoever holds it. */
export function createSecretInviteService(backend: ServiceBackend) {
  const { getClient, isDemo } = backend;

  /** For what may be done in nobody else's name. */
  async function call<Data>(procedure: string, args: object, fallback: string, userId?: string) {
    // Asked for at each call and not kept, as there may be no client; then the answer is
    // `noBackend()`.
    const client = getClient();
    if (!client) return noBackend();
    const token = await readAccessToken(client, userId);
    // Without a token nothing is sent, and the person is told to sign in by `AUTH_REQUIRED`.
    // `userId` is given when accepting, where the caller names the account that is meant.
    if (!token) return refuseInvite('AUTH_REQUIRED');
    // Sets the header on this request alone, so it runs with the token just read, even if the
    // client's session changes meanwhile.
    const { data, error } = await client.rpc(procedure, args).setHeader('Authorization', `Bearer ${token}`);
    // Empty data counts as failure even without an error. A revocation answered with `false`
    // therefore ends in `SECRET_INVITE_REVOKE_FAILED`.
    return error || !data ? readSecretRefusal(error, fallback) : ({ ok: true, data: data as Data } as const);
  }

  return {
    createInvite: (communityId: string, username: string): Promise<ServiceResult<NewSecretInvite>> =>
      call(
        'create_secret_community_invite',
        { target_community_id: communityId, recipient_username: username.trim().replace(/^@/, '') },
        'SECRET_INVITE_CREATE_FAILED',
      ),

    async listInvites(communityId: string): Promise<ServiceResult<readonly SecretInvite[]>> {
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('list_secret_community_invites', { target_community_id: communityId });
      // Only an error is a failure here; missing data means an empty list.
      return error ? readSecretRefusal(error, 'SECRET_INVITE_LIST_FAILED') : { ok: true, data: data ?? [] };
    },

    revokeInvite: (inviteId: string): Promise<ServiceResult<true>> =>
      call('revoke_secret_community_invite', { target_invite_id: inviteId }, 'SECRET_INVITE_REVOKE_FAILED'),

    async previewInvite(text: string): Promise<ServiceResult<InvitePreview>> {
      // Read before the client is asked for, so unreadable text is reported as invalid even where
      // there is no backend.
      const raw_credential = readInviteCode(text);
      // The demo data has no secret communities.
      if (!raw_credential || isDemo) return refuseSecretInvite('SECRET_INVITE_INVALID');
      const client = getClient();
      if (!client) return noBackend();
      const ask = (procedure: string) => client.rpc(procedure, { raw_credential });
      // The newer procedure is tried first. Only `PGRST202`, PostgREST's code for a function it
      // can't find, leads to a second request; other errors are reported as they are.
      const answer = await ask('get_secret_invite_founder_preview_v1');
      // Backends that haven't been updated know it by its older name only.
      const { data, error } = answer.error?.code === 'PGRST202' ? await ask('preview_secret_community_invite') : answer;
      const reply = data as PreviewReply | null;
      // The backend can refuse within a successful response, so this looks at the reply and not at
      // `error`. The reply's own code is kept where there is one.
      if (reply?.ok === false) return refuseSecretInvite(reply.code ?? 'SECRET_INVITE_INVALID');
      return error || !reply
        ? readSecretRefusal(error, 'SECRET_INVITE_INVALID')
        : { ok: true, data: readPreview(reply) };
    },

    async acceptInvite(
      text: string,
      { rules, secret }: InvitePreview,
      userId: string,
    ): Promise<ServiceResult<InviteAcceptance>> {
      // Sends back the versions from the preview, not the latest ones, so that consent refers to
      // what was on screen. Both acceptances are always `true`, so the caller must have obtained
      // them beforehand.
      const args = {
        raw_credential: readInviteCode(text),
        accepted_warning_version: secret?.warningVersion,
        accepted_rules_version: rules?.version,
        accepted_warnings: true,
        accepted_rules: true,
      };
      const fallback = 'SECRET_INVITE_ACCEPT_FAILED';
      const reply = await call<AcceptReply>('accept_secret_community_invite', args, fallback, userId);
      if (!reply.ok) return reply;
      const { ok, code, communityId, status = 'joined' } = reply.data;
      // A reply that doesn't name the community is treated as failed, as the result must hold its
      // id. Without a code of its own it gets the fallback.
      if (ok === false || !communityId) return refuseSecretInvite(code ?? fallback);
      // Reached only when the person is in; a refused attempt leaves what is known of the
      // membership alone.
      forgetMembership(backend, communityId);
      return { ok: true, data: { communityId, status } };
    },
  };
}

/**
 * Takes `verification` apart from the rest, because it ends up as a single obstacle. Suspended and
 * unconfirmed gives `ACCOUNT_SUSPENDED`, unconfirmed alone gives `EMAIL_VERIFICATION_REQUIRED`,
 * and neither gives `undefined`, which means that nothing reported here stands in the way.
 */
function readPreview({ verification, ...reply }: PreviewReply): InvitePreview {
  const { warnings, warningVersion } = reply;
  return {
    name: reply.communityName,
    description: reply.description,
    visibility: 'secret',
    memberCount: reply.memberCount,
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

export const secretInviteService = createSecretInviteService(serviceBackend);
