import type { SupabaseClient } from '@supabase/supabase-js';
import { loggingService } from '../../logging/loggingService.ts';
import { createTaskQueues } from '../../state/taskQueues.ts';
import { failure, type ServiceResult } from '../../values/serviceResult.ts';
import type { SettingsDocument } from '../settingsDocument.ts';
import type { PersistenceStatus } from '../store/persistenceStatus.ts';
import type { SettingsAccountOwner, SettingsStore } from '../store/settingsStore.ts';
import { isEmpty, without } from './accountChoices.ts';
import { type FoundAccountRow, mergeAccountRow, toAccountRow } from './accountRow.ts';
import { resolveAccountWriteSession } from './resolveAccountWriteSession.ts';
import { type AccountAccess, readAccountRow, writeAccountRow } from './settingsTable.ts';

type ErrorCode = `SETTINGS_${string}`;

const isError = (outcome: unknown): outcome is ErrorCode => typeof outcome === 'string';
const accountChanged = 'SETTINGS_ACCOUNT_CHANGED';
const translationUnavailable = 'SETTINGS_TRANSLATION_SYNC_UNAVAILABLE';

/** Keeps the document and the account's row in step. */
export function createAccountSettingsSync(
  store: SettingsStore,
  status: PersistenceStatus,
  getClient: () => SupabaseClient | null,
) {
  const inTurn = createTaskQueues();
  const loads = new WeakMap<SettingsAccountOwner, Promise<FoundAccountRow | null | ErrorCode>>();
  let latestWrite = 0;
  let endedWrites = 0;

  /** Answers what the work answers, or why there is no answer. */
  async function attempt<T>(
    owner: SettingsAccountOwner,
    otherwise: ErrorCode,
    work: (access: AccountAccess) => Promise<T>,
  ): Promise<T | ErrorCode> {
    const { subjectId: userId } = owner;
    const client = getClient();
    if (!userId) return 'SETTINGS_AUTH_REQUIRED';
    if (!client) return 'SETTINGS_BACKEND_UNAVAILABLE';
    try {
      const token = await resolveAccountWriteSession(client, userId);
      if (!store.isCurrent(owner)) return accountChanged;
      if (!token) return 'SETTINGS_AUTH_REQUIRED';
      const answer = await work({ client, userId, token });
      return store.isCurrent(owner) ? answer : accountChanged;
    } catch (error) {
      loggingService.logWarn('The account’s settings were not reached.', { code: otherwise, error }, 'settings');
      return store.isCurrent(owner) ? otherwise : accountChanged;
    }
  }

  /** Merges the account's settings into the document. Who asks while that is under way waits for the same answer. */
  function load(owner: SettingsAccountOwner): Promise<FoundAccountRow | null | ErrorCode> {
    const running = loads.get(owner) ?? loadNow(owner).finally(() => loads.delete(owner));
    loads.set(owner, running);
    return running;
  }

  async function loadNow(owner: SettingsAccountOwner): Promise<FoundAccountRow | null | ErrorCode> {
    const before = endedWrites;
    const row = await attempt(owner, 'SETTINGS_LOAD_FAILED', readAccountRow);
    if (isError(row) || !row) return row;
    // It may not know yet what was stored meanwhile, and would take that back.
    if (before !== endedWrites) return loadNow(owner);
    const now = store.read();
    store.writeSettingsDocument({ ...now, document: mergeAccountRow(now, row) });
    return row;
  }

  async function save(owner: SettingsAccountOwner, isSecondTry = false): Promise<ErrorCode | null> {
    // The row is written as a whole, and another device may have changed some of it since it was last read.
    const loaded = await load(owner);
    if (isError(loaded)) return loaded;
    const sent = store.read();
    const isComplete = await attempt(owner, 'SETTINGS_SYNC_FAILED', access =>
      writeAccountRow(access, toAccountRow(sent, loaded), isSecondTry ? null : loaded),
    );
    endedWrites += 1;
    if (isError(isComplete)) return isComplete;
    // Another device was quicker: what was chosen there counts as well.
    if (isComplete === undefined) return save(owner, true);
    const now = store.read();
    const { translationSettings } = now.unsent;
    const unsent = without(now.unsent, sent.unsent);
    store.writeSettingsDocument({ ...now, unsent: isComplete ? unsent : { ...unsent, translationSettings } });
    return isComplete ? null : translationUnavailable;
  }

  async function writeAccountSettings(): Promise<ServiceResult<SettingsDocument>> {
    const owner = store.getOwner();
    if (!owner.subjectId) return failure('SETTINGS_AUTH_REQUIRED');
    latestWrite += 1;
    const number = latestWrite;
    status.report('account', 'pending');
    const error = await inTurn(owner.subjectId, async () => (store.isCurrent(owner) ? save(owner) : accountChanged));
    if (!store.isCurrent(owner)) return failure(accountChanged);
    if (number === latestWrite) status.report('account', error ? 'failed' : 'saved', error ?? undefined);
    return error ? failure(error) : { ok: true, data: store.read().document };
  }

  return {
    writeAccountSettings,
    async hydrate(): Promise<ServiceResult<SettingsDocument>> {
      const owner = store.getOwner();
      const row = await load(owner);
      if (!store.isCurrent(owner)) return failure(accountChanged);
      const lacksTranslation = !isError(row) && row !== null && row.translation_settings === undefined;
      const error = lacksTranslation ? translationUnavailable : row;
      if (isError(error)) {
        status.report('account', owner.subjectId ? 'failed' : 'not_applicable', error);
        return failure(error);
      }
      if (!row || !isEmpty(store.read().unsent)) return writeAccountSettings();
      if (status.getSnapshot().account !== 'pending') status.report('account', 'saved');
      return { ok: true, data: store.read().document };
    },
  };
}
