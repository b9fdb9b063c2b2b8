/** Somebody as the members of a community see them. */
export interface WorkspaceMember {
  /** The membership's id. */
  readonly id: string;
  readonly userId: string;
  readonly displayName: string;
  readonly username: string;
  readonly avatarSeed: string;
  readonly avatarUrl?: string | undefined;
  readonly status: 'online' | 'idle' | 'dnd' | 'offline';
  readonly statusText: string;
  /** The main role; empty when unknown. */
  readonly roleId: string;
  readonly roleIds?: readonly string[];
  readonly bio?: string;
  readonly isBot?: boolean;
}
