import type { Database } from '../../core/database.ts';
import { liveCallsOf } from './directCalls.ts';
import { isInGroupCall } from './groupCalls.ts';

/** Whoever is in a call, calls or is called is not to be called by somebody else. */
export const isBusy = (db: Database, user: string): boolean =>
  liveCallsOf(db, user).length > 0 || isInGroupCall(db, user);
