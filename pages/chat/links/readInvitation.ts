import { service } from '#shell/kernel/service.ts';

/** What somebody learns of a community from a link that lets them in. */
export interface InvitedPlace {
  /** Unknown of a secret community until somebody is in. */
  readonly communityId?: string;
  readonly name: string;
  readonly iconUrl: string | null;
  readonly memberCount: number;
}

/** Provided by the invitations. Null where a link doesn't let anybody in any more. */
export const readInvitation = service<(code: string) => Promise<InvitedPlace | null>>(
  'readInvitation',
  async () => null,
);
