import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';

/** Into the team of a business. The account site knows each; the application only where its backend lists them. */
export interface TeamInvitationLink {
  readonly invitationId: string;
  /** Of whoever has sent it. */
  readonly locale: string;
}

export const teamPath = '/business/dashboard/team';

export function writeTeamInvitation({ invitationId, locale }: TeamInvitationLink): string {
  const query = new URLSearchParams({ team_invitation: invitationId, locale });
  return `${serviceWebOrigin}${teamPath}?${query}`;
}
