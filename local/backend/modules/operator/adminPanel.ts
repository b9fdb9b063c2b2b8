import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, int, oneOf, text } from '../../core/schema.ts';
import { account_restrictions } from '../account/restrictions.ts';
import { business_ad_campaigns } from '../business/adCampaigns.ts';
import { audit_log } from '../communities/auditLog.ts';
import { communities } from '../communities/communities.ts';
import { safety_reports } from '../communities/reports.ts';
import { invoices } from '../creator/wallet.ts';
import { isMade, live_clips } from '../live/clips.ts';
import { community_live_screen_sessions } from '../live/shares.ts';
import { profiles } from '../people/profiles.ts';
import { sumKivo } from './finance/kivoReversals.ts';
import { operator_audit, permissionsOf, requireOperator } from './operators.ts';

/** The others are over in one way or another. */
const campaignStates: Readonly<Record<string, Entry['state']>> = {
  draft: 'draft',
  submitted: 'open',
  in_review: 'open',
  approved: 'active',
  rejected: 'failed',
};

interface Entry {
  readonly at: string;
  readonly state: 'active' | 'open' | 'ready' | 'failed' | 'draft' | 'recorded';
}

/** What there is of each kind, with the section in which it is counted by day. */
const kinds: Readonly<Record<string, { section: string; list(db: Database): readonly Entry[] }>> = {
  activeUsers: {
    section: 'users',
    list: db =>
      db(profiles)
        .where(({ id }) => !db(account_restrictions).get(id))
        .map(({ created_at: at }) => ({ at, state: 'active' })),
  },
  activeCommunities: {
    section: 'communities',
    list: db =>
      db(communities)
        .where({})
        .map(({ created_at: at }) => ({ at, state: 'active' })),
  },
  openModerationReports: {
    section: 'communities',
    list: db =>
      db(safety_reports)
        .where({ status: 'open' })
        .map(({ created_at: at }) => ({ at, state: 'open' })),
  },
  liveBroadcasts: {
    section: 'live',
    list: db =>
      db(community_live_screen_sessions)
        .where({ ended_at: null })
        .map(({ started_at: at }) => ({ at, state: 'active' })),
  },
  clipsByProcessingState: {
    section: 'live',
    list: db =>
      db(live_clips)
        .where({ removed_at: null })
        .map(clip => ({ at: clip.created_at, state: isMade(clip) ? 'ready' : 'draft' })),
  },
  campaignsByStatus: {
    section: 'business',
    list: db =>
      db(business_ad_campaigns)
        .where({})
        .map(({ created_at: at, status }) => ({ at, state: campaignStates[status] ?? 'recorded' })),
  },
  financeActivity: {
    section: 'finance',
    list: db => [
      ...db(invoices)
        .where({})
        .map(({ issued_at: at }) => ({ at, state: 'recorded' as const })),
      ...db(operator_audit)
        .where({})
        .filter(({ action_type }) => action_type.startsWith('kivo.'))
        .map(({ created_at: at }) => ({ at, state: 'recorded' as const })),
    ],
  },
  auditActivity: {
    section: 'system',
    list: db =>
      [...db(operator_audit).where({}), ...db(audit_log).where({})].map(({ created_at: at }) => ({
        at,
        state: 'recorded',
      })),
  },
};

const dayLength = 86_400_000;
const isWithin = (days: number) => {
  const begin = Date.now() - days * dayLength;
  return ({ at }: Entry) => Date.parse(at) > begin;
};
const dayOf = ({ at }: Entry) => new Date(at).toISOString().slice(0, 10);

function tally(entries: readonly Entry[]): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const { state } of entries) counts[state] = (counts[state] ?? 0) + 1;
  return counts;
}

export const get_admin_panel_access_v1 = rpc({}, ({ db, me }) => permissionsOf(db, me).has('admin.read'));

export const get_admin_panel_overview_v1 = rpc({}, ({ db, me }) => {
  requireOperator(db, me, 'admin.read');
  const list = (kind: string) => kinds[kind]!.list(db);
  const isOfToday = isWithin(1);
  return {
    activeUsers: list('activeUsers').length,
    activeCommunities: list('activeCommunities').length,
    liveBroadcasts: list('liveBroadcasts').length,
    openModerationReports: list('openModerationReports').length,
    recentFinanceOperations: list('financeActivity').filter(isOfToday).length,
    recentAuditEvents: list('auditActivity').filter(isOfToday).length,
    clipsByProcessingState: tally(list('clipsByProcessingState')),
    campaignsByStatus: tally(list('campaignsByStatus')),
    databaseCheckedAt: currentTime(),
  };
});

const period = (days: number) => (days === 7 || days === 30 ? days : fail('VALIDATION_ERROR', '22023'));

/** The latest day first. */
export const get_admin_panel_activity_v1 = rpc(
  { p_section: oneOf('users', 'communities', 'live', 'business', 'finance', 'system'), p_days: int },
  ({ db, me }, { p_section, p_days }) => {
    requireOperator(db, me, 'admin.read');
    const isShown = isWithin(period(p_days));
    return Object.entries(kinds)
      .filter(([, { section }]) => section === p_section)
      .flatMap(([kind, { list }]) => {
        const days = Map.groupBy(list(db).filter(isShown), dayOf);
        return Array.from(days, ([day, entries]) => ({ day, kind, total: entries.length }));
      })
      .sort((one, other) => other.day.localeCompare(one.day));
  },
);

const mostDetails = 100;

export const get_admin_panel_record_details_v1 = rpc(
  { p_kind: text, p_day: text, p_days: int },
  ({ db, me }, { p_kind, p_day, p_days }) => {
    requireOperator(db, me, 'admin.read');
    const { list } = kinds[p_kind] ?? fail('VALIDATION_ERROR', '22023');
    const isShown = isWithin(period(p_days));
    const entries = list(db).filter(entry => isShown(entry) && dayOf(entry) === p_day);
    return entries.slice(0, mostDetails).map(({ state }) => state);
  },
);

export const get_admin_finance_detail_v1 = rpc({ p_days: int }, ({ db, me }, { p_days }) => {
  requireOperator(db, me, 'admin.read');
  const isShown = isWithin(period(p_days));
  const { issued, available, locked, spent, reversed, refunded } = sumKivo(db);
  const operations = db(operator_audit)
    .where({ result: 'success' })
    .filter(({ action_type, created_at: at }) => action_type.startsWith('kivo.') && isShown({ at, state: 'recorded' }))
    .toSorted((one, other) => other.created_at.localeCompare(one.created_at));
  return {
    reconciliation: 'BALANCED',
    issued,
    available: available + locked,
    spent,
    expired: 0,
    forfeited: reversed,
    reversed: refunded,
    operations: operations.slice(0, mostDetails).map(({ id, action_type, created_at: at }) => ({
      reference: id.replaceAll('-', ''),
      day: dayOf({ at, state: 'recorded' }),
      kind: action_type.replace('kivo.', '').toUpperCase(),
      state: 'APPLIED',
    })),
  };
});
