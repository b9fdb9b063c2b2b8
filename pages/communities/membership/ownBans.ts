import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { followRows } from '#core/realtime/followRows.ts';
import { createStore } from '#core/state/store.ts';
import { whileWatched } from '#core/state/whileWatched.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';

/** The communities that somebody may not come back to, each with the reason. */
type Bans = ReadonlyMap<string, string>;

interface BanRow {
  readonly community_id: string;
  readonly reason: string;
}

const { getClient } = serviceBackend;
const table = 'community_member_restrictions';
const readFailed = failure('BANS_READ_FAILED', 'The bans of the person could not be loaded.');

export const readOwnBans = (userId: string): Promise<ServiceResult<Bans>> =>
  ask(
    getClient,
    client =>
      client.from(table).select<string, BanRow>('community_id, reason').match({ user_id: userId, record_type: 'ban' }),
    readFailed,
    rows => new Map(rows.map(row => [row.community_id, row.reason])),
  );

/** Kept as long as somebody looks. */
export const ownBans = kept('ownBans', ({ userId }) => {
  const bans = createStore<Bans>(new Map());
  async function reload(): Promise<void> {
    const answer = await readOwnBans(userId);
    if (answer.ok) bans.set(answer.data);
  }
  return whileWatched(bans, () => {
    void reload();
    return followRows(getClient(), { table, column: 'user_id', id: userId, topic: 'own-bans' }, () => void reload());
  });
});
