/** What the profiles' media know how to do when somebody changes a picture. */
export interface ProfileMediaCache {
  invalidate(userId: string): void;
  resolve(userId: string, options: { force: true }): unknown;
  refreshTracked(): unknown;
}

export interface ProfileMediaChangeListener {
  start(cache: ProfileMediaCache): Promise<void>;
  stop(): void;
}

export declare const profileMediaChangeListener: ProfileMediaChangeListener;
