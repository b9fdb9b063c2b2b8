import { failure } from '#core/values/serviceResult.ts';
import { getLifecycleStatus } from '../communityInvite.ts';

/** What the log reads. */
const refusals = {
  AUTH_REQUIRED: 'Sign in before accepting an invite.',
  AUTH_SUBJECT_MISMATCH: 'Your account changed. Open the invitation again before joining.',
  COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED: "Complete your account's current terms and age checks before joining.",
  REGIONAL_SAFETY_DENIED: 'This is unavailable in your region.',
  RULES_ACCEPTANCE_REQUIRED: 'The community rules changed. Review the current rules and accept them before joining.',
  RULES_UNAVAILABLE: 'This community has not published its current rules. Ask its owner to finish them before joining.',
  COMMUNITY_NOT_FOUND: 'The invited community is unavailable.',
  INVITE_BANNED: 'You cannot join this community.',
  INVITE_BLOCKED: 'This community cannot be joined while a blocking relationship is active.',
  INVITE_EXPIRED: 'This invite has expired.',
  INVITE_REVOKED: 'This invite has been revoked.',
  INVITE_EXHAUSTED: 'This invite has reached its use limit.',
  INVITE_UNAVAILABLE: 'This community is not ready to accept members.',
  INVITE_INVALID: 'That invite code is invalid.',
  INVITE_ACCEPT_FAILED: 'This invite is invalid, expired, revoked, or exhausted.',
};

export type InviteRefusal = keyof typeof refusals;

/** Words of the backend that mean the same as one of ours. */
export const synonyms: Readonly<Record<string, InviteRefusal>> = {
  MEMBER_BANNED: 'INVITE_BANNED',
  JOIN_BANNED: 'INVITE_BANNED',
  JOIN_BLOCKED: 'INVITE_BLOCKED',
  DEFAULT_ROLE_MISSING: 'INVITE_UNAVAILABLE',
};

export const refuseInvite = (code: InviteRefusal) => failure(code, refusals[code]);

const unusable = { revoked: 'INVITE_REVOKED', expired: 'INVITE_EXPIRED', exhausted: 'INVITE_EXHAUSTED' } as const;

/** Undefined as long as people can join with it. */
export function refuseUnusable(invite: Parameters<typeof getLifecycleStatus>[0]) {
  const status = getLifecycleStatus(invite);
  return status === 'active' ? undefined : refuseInvite(unusable[status]);
}
