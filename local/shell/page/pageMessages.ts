/** From a page's preload world to the host. */
export type PageMessage =
  | { kind: 'invoke'; id: number; channel: string; parameters: unknown[] }
  | { kind: 'permission'; id: number; permission: string; details: object }
  | { kind: 'preload-error'; error: Error }
  /** Chromium doesn't tell the type of a page's own file when it is downloaded. */
  | { kind: 'blob'; url: string; type: string }
  | { kind: 'full-screen'; entered: boolean }
  | { kind: 'close' }
  | { kind: 'window-focus'; focused: boolean };

/** From the host to a page's preload world. */
export type HostMessage =
  | { kind: 'result'; id: number; result: unknown }
  | { kind: 'failure'; id: number; message: string }
  | { kind: 'push'; channel: string; parameters: unknown[] };
