import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, oneOf, text, uuid } from '../../core/schema.ts';
import { audit_log } from '../communities/auditLog.ts';
import { requireHigherRole } from '../communities/moderation.ts';
import { type Broadcast, radio_sessions, runsBroadcast } from './audio.ts';
import { countListeners, radio_listeners } from './listening.ts';
import { stationAddress } from './stationSound.ts';

const session = { target_session_id: uuid };

/** The broadcast, for whoever runs it. */
export function requireBroadcast(db: Database, user: string, id: string): Broadcast {
  const broadcast = db(radio_sessions).get(id) ?? fail('RADIO_SESSION_NOT_FOUND', 'P0002');
  if (!runsBroadcast(db, user, broadcast)) fail('PERMISSION_DENIED', '42501');
  return broadcast;
}

const actions = {
  radio_session_status: 'community_update',
  radio_listener: 'moderation_action',
  radio_host_assignment: 'role_change',
  radio_host_removal: 'role_change',
};

/** Writes into the history of a broadcast. */
export function note(
  db: Database,
  actor_id: string,
  { id: target_id, community_id }: Broadcast,
  target_type: keyof typeof actions,
  reason: string,
): void {
  const action_type = actions[target_type];
  db(audit_log).insert({ community_id, actor_id, action_type, target_type, target_id, reason });
}

const comesAfter = { live: ['draft', 'scheduled'], ended: ['live'], cancelled: ['draft', 'scheduled'] };

/** Whoever ends or cancels a broadcast names it, so that nobody ends another one by mistake. */
export const transition_radio_session = rpc(
  { ...session, next_status: oneOf('live', 'ended', 'cancelled'), confirmation_session_title: text.null },
  ({ db, me, storage }, { target_session_id: id, next_status: status, confirmation_session_title }) => {
    const broadcast = requireBroadcast(db, me, id);
    if (!comesAfter[status].includes(broadcast.status)) fail('RADIO_TRANSITION_INVALID', '23514');
    if (status !== 'live' && confirmation_session_title !== broadcast.title)
      fail('RADIO_CONFIRMATION_INVALID', '23514');
    const time = currentTime();
    const times = status === 'live' ? { actual_started_at: time } : { ended_at: time };
    // Without it nobody hears a broadcast that was planned without the address of its stream.
    const sound = beyond({ stream_url: broadcast.stream_url ?? stationAddress({ storage }) });
    db(radio_sessions).update({ id }, { status, ...times, ...(status === 'live' && sound), updated_at: time });
    db(radio_listeners).update({ radio_session_id: id, left_at: null }, { left_at: time });
    countListeners(db, id);
    note(db, me, broadcast, 'radio_session_status', `Radio session status changed to ${status}`);
    return db(radio_sessions).get(id);
  },
);

/** Whoever is taken out stays out of this broadcast. */
export const moderate_radio_listener = rpc(
  { ...session, target_user_id: uuid, moderation_action: oneOf('mute', 'unmute', 'remove') },
  ({ db, me }, { target_session_id: radio_session_id, target_user_id: user_id, moderation_action: action }) => {
    const broadcast = requireBroadcast(db, me, radio_session_id);
    if (me === user_id) fail('PERMISSION_DENIED', '42501');
    requireHigherRole(db, broadcast.community_id, me, user_id);
    const change = action === 'remove' ? { left_at: currentTime(), removed_by: me } : { muted: action === 'mute' };
    const those = db(radio_listeners).update({ radio_session_id, user_id, left_at: null }, change);
    if (!those.length) fail('RADIO_LISTENER_NOT_FOUND', 'P0002');
    countListeners(db, radio_session_id);
    note(db, me, broadcast, 'radio_listener', `Listener ${user_id}: ${action}`);
    return true;
  },
);
