import type { Database } from '../../core/database.ts';
import { liveCallsOf } from './directCalls.ts';
import { isInGroupCall } from './groupCalls.ts';
import { isRingingAbout } from './roomRings.ts';

/** Whoever is in a call, rings or is rung is not to be rung by somebody else. */
export const isBusy = (db: Database, user: string): boolean =>
  liveCallsOf(db, user).length > 0 || isRingingAbout(db, user) || isInGroupCall(db, user);
