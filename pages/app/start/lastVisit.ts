import { localPageStorage } from '#core/storage/pageStorage.ts';

const key = 'zuvan:last-visit-signed-in';

/** Whether the person was signed in when this window was last open. A guess, good enough to decide what loads first. */
export const lastVisit = {
  wasSignedIn: (): boolean => localPageStorage.read(key) !== null,
  /** Answers the function for when they sign out. */
  markSignedIn(): () => void {
    localPageStorage.write(key, 'true');
    return () => void localPageStorage.remove(key);
  },
};
