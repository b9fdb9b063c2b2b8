import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import type { Field } from '#core/values/replyFields.ts';
import { failure } from '#core/values/serviceResult.ts';
import { type AdminSection, type DailyRecord, dailyRecords, ledger, overview, states } from './adminRecords.ts';

const unreadable = failure('INVALID_RESPONSE', 'The numbers of the service could not be read.');

/** In days, until today. */
export type Period = 7 | 30;

/** Whoever may see nothing any more sees nothing that was there before either. */
export function isForbidden<Data>(loaded: Loaded<Data>): boolean {
  const refusal = 'error' in loaded ? loaded.error : undefined;
  return refusal?.status === 401 || refusal?.status === 403 || refusal?.code === 'PERMISSION_DENIED';
}

/** What administrators see of the whole service: numbers, and nothing of any person. */
function createAdminReads({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const read = <Data>(procedure: string, args: object, data: Field<Data>) =>
    ask(
      getClient,
      client => client.rpc(procedure, args),
      unreadable,
      (reply: unknown) => readReply(data, reply),
    );

  return {
    readOverview: () => read('get_admin_panel_overview_v1', {}, overview),

    listDays: (section: Exclude<AdminSection, 'overview'>, period: Period) =>
      read('get_admin_panel_activity_v1', { p_section: section, p_days: period }, dailyRecords),

    /** In which states the records of that day are, a hundred at most. */
    listStates: ({ kind, day }: Pick<DailyRecord, 'kind' | 'day'>, period: Period) =>
      read('get_admin_panel_record_details_v1', { p_kind: kind, p_day: day, p_days: period }, states),

    readLedger: (period: Period) => read('get_admin_finance_detail_v1', { p_days: period }, ledger),
  };
}

export const adminReads = createAdminReads(serviceBackend);
