import { monthStartOf } from './months.ts';
import type { SupportLeagueService } from './supportLeagueService.ts';

const monthStart = monthStartOf(new Date());

/** Whoever tries the application without a backend finds the league before anybody has given something. */
export const demoLeague: SupportLeagueService = {
  readRank: async () => ({ ok: true, data: { monthStart, rank: null, bonusPoints: null } }),
  listRanking: async month => ({ ok: true, data: { monthStart: month ?? monthStart, entries: [] } }),
  listSupporters: async () => ({ ok: true, data: { isHidden: false, entries: [] } }),
  readOwnEarnings: async () => ({ ok: true, data: { monthStart, rankingPoints: 0, heldMinor: 0, currency: 'TRY' } }),
};
