import { inspectPublicIdentifier } from '../../../../pages/core/identifiers/publicIdentifier.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, table, text, uuid } from '../../core/schema.ts';
import { profiles } from './profiles.ts';
import { areApart } from './relations.ts';

/** Names that people had before: they stay theirs, and lead on. */
export const former_handles = table({ handle: text.pk, user_id: uuid.refs('profiles', 'cascade') });

export function findByHandle(db: Database, username: string) {
  const former = db(former_handles).get(username);
  return db(profiles).find({ username }) ?? (former && db(profiles).get(former.user_id));
}

/** New accounts that name no username get one that ends in a piece of their id: nobody chose it. */
function stateOf(db: Database, user: string) {
  const { username } = db(profiles).get(user) ?? fail('PROFILE_NOT_FOUND');
  const isGenerated = username.endsWith(`.${user.slice(0, 4)}`);
  return { handle: isGenerated ? null : username, setupRequired: isGenerated };
}

function availabilityOf(db: Database, requested: string) {
  const { code, normalized } = inspectPublicIdentifier(requested);
  if (code !== 'OK') return code;
  return findByHandle(db, normalized) ? 'TAKEN' : 'AVAILABLE';
}

export const get_my_public_handle_v1 = rpc({}, ({ db, me }) => stateOf(db, me));

export const check_public_handle_v1 = rpc({ requested_handle: text }, ({ db }, { requested_handle }) => ({
  status: availabilityOf(db, requested_handle),
}));

export const claim_public_handle_v1 = rpc({ requested_handle: text }, ({ db, me }, { requested_handle: username }) => {
  if (!stateOf(db, me).setupRequired) return { ok: false, code: 'HANDLE_ALREADY_CLAIMED' };
  const availability = availabilityOf(db, username);
  if (availability !== 'AVAILABLE') return { ok: false, code: `HANDLE_${availability}` };
  db(profiles).update({ id: me }, { username, updated_at: currentTime() });
  return { ok: true, userId: me, changeKind: 'initial', ...stateOf(db, me) };
});

export const resolve_public_handle_v1 = rpc({ requested_handle: text }, ({ db, me }, { requested_handle }) => {
  const person = findByHandle(db, requested_handle);
  if (!person || areApart(db, person.id, me)) return { status: 'NOT_FOUND' };
  const { id: userId, username: canonicalHandle } = person;
  return { status: 'OK', userId, canonicalHandle, redirected: canonicalHandle !== requested_handle };
});
