export interface LobbyEntrance {
  /** Why the person can't come in, in words. Undefined if they can. */
  readonly barrier: string | undefined;
  readonly isEntering: boolean;
  /** They were inside until their connection was lost. */
  readonly isLost: boolean;
  readonly onJoin: () => void;
}
