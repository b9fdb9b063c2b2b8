export interface Entrance {
  readonly canJoin: boolean;
  readonly isEntering: boolean;
  readonly onJoin: () => void;
}
