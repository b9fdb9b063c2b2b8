import { ask } from '#core/backend/ask.ts';
import { firstRow } from '#core/backend/firstRow.ts';
import { isUnclear } from '#core/backend/keepRequestId.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createStore } from '#core/state/store.ts';
import { createTickets } from '#core/state/tickets.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { accountActivityService } from '../activity/accountActivityService.ts';

const states = ['none', 'email_pending', 'pending_deletion', 'canceled', 'completed', 'failed'] as const;

export interface AccountDeletionStatus {
  readonly status: (typeof states)[number];
  /** When nothing can be taken back any more. */
  readonly scheduledFor: string | null;
  /** Otherwise the wish is confirmed through a mail. */
  readonly isPasswordEnough: boolean;
}

const failures = {
  read: failure('DELETION_READ_FAILED', 'Whether the account is going to be deleted could not be read.'),
  change: failure('DELETION_CHANGE_FAILED', 'The deletion of the account could not be changed.'),
};
const { getClient } = serviceBackend;

const textOf = (value: unknown) => (typeof value === 'string' && value ? value : null);
const statusOf = (value: unknown) => states.find(state => state === value) ?? 'none';

/**
 * Whether the signed-in person has asked for the end of their account. The backend decides and deletes; what it said
 * last stays on this device, so that nobody reads "nothing is planned" only because nobody answers.
 */
export const accountDeletionService = kept('accountDeletionService', shell => {
  const storageKey = `zuvan.accountDeletion.v1:account:${encodeURIComponent(shell.userId)}`;
  const known = createStore(readKnown(localPageStorage.readJson(storageKey)));

  const readings = createTickets();

  function keep(deletion: AccountDeletionStatus): AccountDeletionStatus {
    readings.clear();
    localPageStorage.writeJson(storageKey, deletion);
    known.set(deletion);
    return deletion;
  }

  function run<Data>(
    action: 'status' | 'request' | 'reauth' | 'cancel',
    read: (reply: Readonly<Record<string, unknown>>) => Data | undefined,
  ): Promise<ServiceResult<Data>> {
    return ask(
      getClient,
      ({ functions }) => functions.invoke<unknown>('account-deletion', { body: { action } }),
      failures[action === 'status' ? 'read' : 'change'],
      reply => (isRecord(reply) ? read(reply) : undefined),
    );
  }

  /** Also how this person confirms the wish. */
  function readAccountCenter(): Promise<ServiceResult<AccountDeletionStatus>> {
    const isCurrent = readings.take('status');
    return run('status', ({ mode, status }) => {
      const found = readRow(status, mode === 'reauth');
      // The person may have decided otherwise since it was asked.
      return isCurrent() ? keep(found) : found;
    });
  }

  /** An answer may have got lost, now or the last time: the status says whether all is as the person wants it. */
  async function settleBy(
    answer: ServiceResult<AccountDeletionStatus>,
    ...wanted: AccountDeletionStatus['status'][]
  ): Promise<ServiceResult<AccountDeletionStatus>> {
    if (answer.ok) return answer;
    const now = await readAccountCenter();
    return now.ok && wanted.includes(now.data.status) ? now : answer;
  }

  function noteRequest(answer: ServiceResult<AccountDeletionStatus>) {
    if (answer.ok) accountActivityService.recordActivity({ type: 'account_deletion_requested', userId: shell.userId });
    return answer;
  }

  return {
    /** What the backend said last; undefined if it never did. */
    getSnapshot: known.getSnapshot,
    subscribe: known.subscribe,
    /** Only whether anything is planned, for those who don't show the way out. */
    refreshStatus(): Promise<ServiceResult<AccountDeletionStatus>> {
      const isCurrent = readings.take('status');
      return ask(
        getClient,
        client => client.rpc('get_current_user_account_deletion_status'),
        failures.read,
        (rows: unknown) => {
          const found = readRow(firstRow(rows), known.getSnapshot()?.isPasswordEnough ?? false);
          return isCurrent() ? keep(found) : found;
        },
      );
    },
    readAccountCenter,
    /** Sends the mail whose link confirms the wish. */
    async requestDeletion() {
      const answer = await run('request', ({ status, scheduledDeletionAt }) => {
        if (status !== 'email_pending' && status !== 'pending_deletion') return undefined;
        return keep({ status, scheduledFor: textOf(scheduledDeletionAt), isPasswordEnough: false });
      });
      // After a refusal no mail has been sent, though an earlier wish may still wait for its own.
      return noteRequest(isUnclear(answer) ? await settleBy(answer, 'email_pending', 'pending_deletion') : answer);
    },
    /** Holds at once. The person has to have given their password in this session just before. */
    async confirmWithRecentAuth() {
      const answer = await run('reauth', ({ status, scheduledDeletionAt }) => {
        const scheduledFor = textOf(scheduledDeletionAt);
        if (status !== 'pending_deletion' || !scheduledFor) return undefined;
        return keep({ status, scheduledFor, isPasswordEnough: true });
      });
      return noteRequest(await settleBy(answer, 'pending_deletion'));
    },
    async cancelDeletion() {
      const answer = await run('cancel', ({ status }) =>
        status === 'canceled'
          ? keep({ status, scheduledFor: null, isPasswordEnough: known.getSnapshot()?.isPasswordEnough ?? false })
          : undefined,
      );
      return settleBy(answer, 'canceled');
    },
  };
});

function readRow(row: unknown, isPasswordEnough: boolean): AccountDeletionStatus {
  const { status, scheduled_deletion_at } = isRecord(row) ? row : {};
  return { status: statusOf(status), scheduledFor: textOf(scheduled_deletion_at), isPasswordEnough };
}

const readKnown = (stored: unknown): AccountDeletionStatus | undefined =>
  isRecord(stored)
    ? {
        status: statusOf(stored.status),
        scheduledFor: textOf(stored.scheduledFor),
        isPasswordEnough: stored.isPasswordEnough === true,
      }
    : undefined;
