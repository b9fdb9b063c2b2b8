import { rpc } from '../../../core/module.ts';
import { fail, int, now, table, text } from '../../../core/schema.ts';
import { monthStart } from '../../creator/league.ts';
import { requireOperator } from '../operators.ts';
import { recordDecision } from '../recordDecision.ts';

/** How much Kivo lifts somebody into the upper tiers of a month's league, from that month on. */
export const support_league_thresholds = table({ month_start: text.pk, middle: int, top: int, created_at: now });
const usual = { middle: 1_000, top: 10_000 };
const most = 1_000_000_000_000;

export const read_support_league_admin_v1 = rpc({}, ({ db, me }) => {
  requireOperator(db, me, 'finance.manage');
  const since = db(support_league_thresholds).where(({ month_start }) => month_start <= monthStart());
  const { middle, top } =
    since.toSorted((one, other) => one.month_start.localeCompare(other.month_start)).at(-1) ?? usual;
  return { ok: true, thresholds: { middle, top } };
});

/** Nobody loses a tier in a month that has begun. */
export const set_support_league_thresholds_v1 = rpc({ p_middle: int, p_top: int, p_reason: text }, (ctx, args) => {
  const { db, me } = ctx;
  requireOperator(db, me, 'finance.manage');
  const { p_middle: middle, p_top: top, p_reason: reason } = args;
  if (middle < 1 || top <= middle || top > most) fail('VALIDATION_ERROR', '22023');
  const month_start = monthStart(-1);
  const about = { action: 'league.thresholds', target: 'support_league', targetId: month_start, reason };
  recordDecision(ctx, about, () => void db(support_league_thresholds).upsert({ month_start, middle, top }));
  return { ok: true, effectiveMonth: month_start };
});
