/** Words of the backend for somebody who can't join, and what they are called here. Who is blocked isn't told so. */
export const joinRefusals = {
  PRIVATE_COMMUNITY_INVITE_REQUIRED: 'JOIN_NOT_ALLOWED',
  MEMBER_BANNED: 'JOIN_BANNED',
  JOIN_BLOCKED: 'JOIN_NOT_ALLOWED',
  COMMUNITY_NOT_FOUND: 'JOIN_NOT_ALLOWED',
  JOIN_REQUEST_REQUIRED: 'REQUEST_REQUIRED',
  // Trying again doesn't help: its owner has to finish it first.
  DEFAULT_ROLE_MISSING: 'INVITE_UNAVAILABLE',
  DISCOVERY_DEFAULT_ROLE_MISSING: 'INVITE_UNAVAILABLE',
  REGIONAL_SAFETY_UNAVAILABLE: 'JOIN_FAILED',
};
