import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { followRows } from '#core/realtime/followRows.ts';
import { createStore } from '#core/state/store.ts';
import { whileWatched } from '#core/state/whileWatched.ts';
import { failure } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';

interface BanRow {
  readonly community_id: string;
  readonly reason: string;
}

const { getClient } = serviceBackend;
const table = 'community_member_restrictions';
const readFailed = failure('BANS_READ_FAILED', 'The bans of the person could not be loaded.');

/** The communities that the person may not come back to, each with the reason, as long as somebody looks. */
export const ownBans = kept('ownBans', ({ userId }) => {
  const bans = createStore<ReadonlyMap<string, string>>(new Map());
  async function reload(): Promise<void> {
    const own = { user_id: userId, record_type: 'ban' };
    const answer = await ask(
      getClient,
      client => client.from(table).select<string, BanRow>('community_id, reason').match(own),
      readFailed,
      rows => new Map(rows.map(row => [row.community_id, row.reason])),
    );
    if (answer.ok) bans.set(answer.data);
  }
  return whileWatched(bans, () => {
    void reload();
    return followRows(getClient(), { table, column: 'user_id', id: userId, topic: 'own-bans' }, () => void reload());
  });
});
