import type { WorkspaceMember } from '#core/people/workspaceMember.ts';

/** What a search or a card says of somebody whom the person may not know. */
export interface PersonPreview {
  readonly displayName: string;
  readonly username: string;
  readonly avatarUrl?: string | null | undefined;
}

/** Somebody whom the lists don't know. */
export const toStranger = (userId: string, { displayName, username, avatarUrl }: PersonPreview): WorkspaceMember => ({
  id: `discovery-${userId}`,
  userId,
  displayName,
  username,
  avatarSeed: username || userId,
  ...(avatarUrl && { avatarUrl }),
  status: 'offline',
  statusText: '',
  roleId: 'member',
});
