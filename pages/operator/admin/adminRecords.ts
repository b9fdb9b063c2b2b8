/*
 * Describes what the backend may answer for the admin panel, as readers that check a reply and
 * from which the types are derived, so that check and type change together. The number names come
 * first, because the sections and the kinds of a daily record are built from them. The reads in
 * adminReads.ts hand these readers to readReply, and the components work with what comes out.
 */
import { type Field, list, one, record, wholeNumber, written } from '#core/values/replyFields.ts';

const numberNames = [
  'activeUsers',
  'activeCommunities',
  'liveBroadcasts',
  'openModerationReports',
  'recentFinanceOperations',
  'recentAuditEvents',
  'clipsByProcessingState',
  'campaignsByStatus',
] as const;
export type AdminNumber = (typeof numberNames)[number];

/** The places of the panel, with the numbers that stand in each. */
export const sections = {
  overview: numberNames,
  users: ['activeUsers'],
  communities: ['activeCommunities', 'openModerationReports'],
  live: ['liveBroadcasts', 'clipsByProcessingState'],
  business: ['campaignsByStatus'],
  finance: ['recentFinanceOperations'],
  system: ['recentAuditEvents'],
} as const satisfies Record<string, readonly AdminNumber[]>;
export type AdminSection = keyof typeof sections;

const count = wholeNumber();

/** How many there are in every state together. */
const tally: Field<number> = (value, path) => {
  // Run for its check alone, since the result is dropped. The cast and Object.entries below rely
  // on the value being an object by then.
  record({})(value, path);
  const counts = Object.entries(value as object).map(([state, number]) => count(number, `${path}.${state}`));
  // The sum goes through the same check as its parts: { ready: 3, failed: 2 } gives 5, and an
  // empty object gives 0.
  return count(
    counts.reduce((sum, number) => sum + number, 0),
    path,
  );
};

/** In any form that can be read. */
const moment = written('a moment', value => !Number.isNaN(Date.parse(value)));

export const overview = record({
  activeUsers: count,
  activeCommunities: count,
  liveBroadcasts: count,
  openModerationReports: count,
  recentFinanceOperations: count,
  recentAuditEvents: count,
  clipsByProcessingState: tally,
  campaignsByStatus: tally,
  databaseCheckedAt: moment,
});

/**
 * The pattern fixes the form and the parse rules out impossible months: 2024-13-01 fits the
 * pattern but parses to NaN.
 */
const day = written('a day', value => /^\d{4}-\d\d-\d\d$/.test(value) && !Number.isNaN(Date.parse(value)));

const dailyRecord = record({ day, kind: one(...numberNames, 'financeActivity', 'auditActivity'), total: count });
export type DailyRecord = ReturnType<typeof dailyRecord>;
export const dailyRecords = list(dailyRecord, 1_000);

/**
 * One entry for one record, so repeats are expected and StatesPane counts them.
 */
export const states = list(one('active', 'open', 'ready', 'failed', 'draft', 'recorded'), 100);

/**
 * The lower bound is set explicitly so that negative sums can be read too.
 */
const amount = wholeNumber(Number.MIN_SAFE_INTEGER);
/**
 * Ledger shows the sums in this order and uses the names both as keys of the reply and in its
 * translation keys.
 */
export const ledgerSums = ['issued', 'available', 'spent', 'expired', 'forfeited', 'reversed'] as const;

export const ledger = record({
  reconciliation: one('BALANCED', 'REVIEW_REQUIRED'),
  issued: amount,
  available: amount,
  spent: amount,
  expired: amount,
  forfeited: amount,
  reversed: amount,
  operations: list(
    record({
      reference: written('a reference', value => /^[\da-f]{32}$/.test(value)),
      day,
      kind: one('REFUND', 'CHARGEBACK', 'LOCK', 'UNLOCK'),
      state: one('APPLIED', 'REVIEW_REQUIRED', 'REJECTED'),
    }),
    100,
  ),
});
