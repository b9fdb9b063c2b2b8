/** What the host writes in front of both scripts of a page. */
export interface PageConditions {
  /** Names the event by which the two worlds find each other. Page code never learns it. */
  token: string;
  /** Names the function through which the preload world reaches the host. */
  binding: string;
  /** There is a window manager, which moves, focuses and closes windows on its own. */
  managed: boolean;
  process: { argv: string[]; env: Record<string, string | undefined>; platform: string; versions: object };
}
