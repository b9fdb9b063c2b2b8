import { inspectPublicIdentifier } from '#core/identifiers/publicIdentifier.ts';
import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, table, text, uuid } from '../../core/schema.ts';
import { profiles } from './profiles.ts';
import { areApart } from './relations.ts';
import { isStillKept, lastFormer, renamingAfter } from './renaming.ts';

/** Names that people had before. */
export const former_handles = table({
  handle: text.pk,
  user_id: uuid.refs('profiles', 'cascade'),
  given_up_at: now,
});

/** One for each name that somebody asked about, so that nobody goes through them all. */
export const handle_questions = table({ id, user_id: uuid.refs('profiles', 'cascade'), created_at: now });
const mostQuestionsAMinute = 30;

export function findByHandle(db: Database, username: string) {
  const former = db(former_handles).get(username);
  return (
    db(profiles).find({ username }) ??
    (former && isStillKept(former.given_up_at) ? db(profiles).get(former.user_id) : undefined)
  );
}

/**
 * New accounts that name no username get one that ends in a piece of their id. Nobody chose it until the first setup has
 * shown it to them and stored it as their choice.
 */
function stateOf(db: Database, user: string) {
  const { username, onboarding_completed_at } = db(profiles).get(user) ?? fail('PROFILE_NOT_FOUND');
  const isGenerated = !onboarding_completed_at && username.endsWith(`.${user.slice(0, 4)}`);
  const former = db(former_handles).where({ user_id: user });
  const { name: oldHandle, until: oldReservedUntil } = lastFormer(
    former.map(({ handle: name, given_up_at }) => ({ name, given_up_at })),
    username,
  );
  return {
    handle: isGenerated ? null : username,
    setupRequired: isGenerated,
    legacyGenerated: isGenerated,
    ...renamingAfter(former.map(({ given_up_at }) => given_up_at)),
    oldHandle,
    oldReservedUntil,
  };
}

/** One's own name is free for oneself, also a former one. */
function availabilityOf(db: Database, me: string, requested: string) {
  const { code, normalized } = inspectPublicIdentifier(requested);
  if (code !== 'OK') return code;
  const owner = findByHandle(db, normalized);
  return !owner || owner.id === me ? 'AVAILABLE' : 'TAKEN';
}

/** Without it people can't change their username here. */
export const get_my_public_handle_v1 = beyond(rpc({}, ({ db, me }) => stateOf(db, me)));

export const check_public_handle_v1 = beyond(
  rpc({ requested_handle: text }, ({ db, me }, { requested_handle }) => {
    const aMinuteAgo = new Date(Date.now() - 60_000).toISOString();
    const recent = db(handle_questions)
      .where({ user_id: me })
      .filter(({ created_at }) => created_at > aMinuteAgo);
    if (recent.length >= mostQuestionsAMinute) return { status: 'RATE_LIMITED' };
    db(handle_questions).insert({ user_id: me });
    return { status: availabilityOf(db, me, requested_handle) };
  }),
);

function take(db: Database, me: string, username: string, changeKind: 'initial' | 'change') {
  const availability = availabilityOf(db, me, username);
  if (availability !== 'AVAILABLE') return { ok: false, code: `HANDLE_${availability}` };
  db(profiles).update({ id: me }, { username, updated_at: currentTime() });
  return { ok: true, userId: me, changeKind, ...stateOf(db, me) };
}

export const claim_public_handle_v1 = beyond(
  rpc({ requested_handle: text }, ({ db, me }, { requested_handle }) =>
    stateOf(db, me).setupRequired
      ? take(db, me, requested_handle, 'initial')
      : { ok: false, code: 'HANDLE_ALREADY_CLAIMED' },
  ),
);

export const change_public_handle_v1 = beyond(
  rpc({ requested_handle: text }, ({ db, me }, { requested_handle }) => {
    const state = stateOf(db, me);
    if (state.handle === requested_handle) return { ok: true, userId: me, changeKind: 'idempotent', ...state };
    if (state.handle === null) return take(db, me, requested_handle, 'initial');
    if (state.refusal) return { ok: false, code: `HANDLE_${state.refusal}`, nextAllowedAt: state.nextAllowedAt };
    const answer = take(db, me, requested_handle, 'change');
    if (!answer.ok) return answer;
    db(former_handles).upsert({ handle: state.handle, user_id: me, given_up_at: currentTime() });
    return { ...answer, ...stateOf(db, me) };
  }),
);

export const resolve_public_handle_v1 = beyond(
  rpc({ requested_handle: text }, ({ db, me }, { requested_handle }) => {
    const person = findByHandle(db, requested_handle);
    if (!person || areApart(db, person.id, me)) return { status: 'NOT_FOUND' };
    const { id: userId, username: canonicalHandle } = person;
    return { status: 'OK', userId, canonicalHandle, redirected: canonicalHandle !== requested_handle };
  }),
);
