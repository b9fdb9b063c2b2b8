import type { Database } from '../../core/database.ts';
import { type Caller, formed, id, now, oneOf, table, uuid } from '../../core/schema.ts';
import { isHeard, radio_sessions } from './audio.ts';

const radio_session_id = uuid.refs('radio_sessions', 'cascade');
const user_id = uuid.refs('profiles', 'cascade');

function hearsIt({ radio_session_id }: { radio_session_id: string }, who: Caller, db: Database): boolean {
  const session = db(radio_sessions).get(radio_session_id);
  return session !== undefined && isHeard(session, who, db);
}

/** Who makes a broadcast together with the person who has planned it. */
export const radio_session_hosts = table(
  {
    ...{ id, radio_session_id, user_id },
    host_role: oneOf('producer', 'host', 'co_host').default('co_host'),
    assigned_by: uuid.null.refs('profiles', 'set null'),
    assigned_at: now,
  },
  { unique: [['radio_session_id', 'user_id']], read: hearsIt },
);

export const radio_session_reactions = table(
  { id, radio_session_id, user_id, emoji: formed(/^.{1,32}$/s), created_at: now },
  { unique: [['radio_session_id', 'user_id', 'emoji']], read: hearsIt },
);
