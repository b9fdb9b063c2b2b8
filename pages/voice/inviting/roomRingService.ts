import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { CallRoom, IncomingCallInvitation, OutgoingCallInvitation } from '../ringing/callInvitations.ts';

type Person = IncomingCallInvitation['caller'];

/** Somebody asks somebody else into a voice room, as the backend knows it. */
export interface RoomRing {
  readonly inviteId: string;
  readonly status: OutgoingCallInvitation['status'];
  readonly room: Extract<CallRoom, { kind: 'community' }>;
  readonly caller: Person;
  readonly target: Person;
  readonly createdAt: string;
  readonly expiresAt: string;
}

interface PersonRow {
  id: string;
  display_name: string;
  avatar_url: string | null;
}
interface RingRow {
  id: string;
  status: RoomRing['status'];
  community_id: string;
  community_name: string;
  channel_id: string;
  channel_name: string;
  caller: PersonRow;
  invitee: PersonRow;
  created_at: string;
  expires_at: string;
}

const readPerson = ({ id, display_name: name, avatar_url }: PersonRow): Person => ({
  id,
  name,
  avatarUrl: avatar_url ?? undefined,
});

const readRing = (row: RingRow): RoomRing => ({
  inviteId: row.id,
  status: row.status,
  room: {
    kind: 'community',
    communityId: row.community_id,
    communityName: row.community_name,
    channelId: row.channel_id,
    channelName: row.channel_name,
  },
  caller: readPerson(row.caller),
  target: readPerson(row.invitee),
  createdAt: row.created_at,
  expiresAt: row.expires_at,
});

const refusal = failure('ROOM_RING_FAILED', 'The backend refused something about a ring into a room.');

/** Every request answers the person's latest rings, the newest first. */
export function createRoomRingService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const request = (procedure: string, args = {}) =>
    ask(
      getClient,
      client => client.rpc(procedure, args),
      refusal,
      (rows: RingRow[] | null) => (rows ?? []).map(readRing),
    );
  return {
    list: () => request('list_room_rings'),
    ring: (channelId: string, userId: string) =>
      request('ring_into_room', { target_channel_id: channelId, target_user_id: userId }),
    answer: (ringId: string, response: 'accepted' | 'declined') =>
      request('answer_room_ring', { target_ring_id: ringId, target_response: response }),
    cancel: (ringId: string) => request('cancel_room_ring', { target_ring_id: ringId }),
    /** Also tells when the connection is there or back: what happened before has to be read. */
    subscribe(userId: string, onChange: () => void): () => void {
      const client = getClient();
      if (!client) return () => {};
      return uniqueRealtimeSubscription(
        client,
        'room-rings',
        userId,
        channel => void channel.on('postgres_changes', { event: '*', schema: 'public', table: 'room_rings' }, onChange),
        { onJoined: onChange },
      );
    },
  };
}

export const roomRingService = createRoomRingService(serviceBackend);
