import { randomUUID } from 'node:crypto';
import { DataPacket, DataStream_Header, DisconnectReason, ParticipantPermission } from '@livekit/protocol';
import { type MediaSource, sourceNumbers } from './accessToken.ts';
import type { Figures } from './rooms/figures.ts';
import type { Participant } from './rooms/participant.ts';
import type { Room } from './rooms/room.ts';

interface RoomGuest {
  readonly identity: string;
  readonly name: string;
  readonly isSpeaking: boolean;
  readonly isMicrophoneEnabled: boolean;
  /** Whether they may send anything. */
  readonly canPublish: boolean;
}

/** What the backend can do in rooms. Where a room or a person isn't there, there is nothing to do. */
export interface RoomService {
  listGuests(room: string): RoomGuest[];
  /** Changes what somebody may send from now on. What they send without permission ends. */
  restrict(room: string, identity: string, sources: readonly MediaSource[]): void;
  /** Switches off what somebody sends. They can switch it on again unless it is also restricted. */
  mute(room: string, identity: string, source: MediaSource): void;
  removeGuest(room: string, identity: string): void;
  closeRoom(room: string): void;
  /** Sends a message that comes from nobody in the room. */
  sendData(room: string, topic: string, payload: Uint8Array<ArrayBuffer>, identities?: string[]): void;
  /** Sends a text to everybody, as if `identity` had written it, who needn't be there. */
  sendText(room: string, topic: string, text: string, identity: string, attributes?: Record<string, string>): void;
}

export function createRoomService(rooms: ReadonlyMap<string, Room>, figures: Figures): RoomService {
  const find = (room: string, identity: string) => rooms.get(room)?.participants.get(identity);
  const findTrack = (guest: Participant | undefined, source: MediaSource) =>
    [...(guest?.publications.tracks.values() ?? [])].find(({ info }) => info.source === sourceNumbers[source])?.info;

  return {
    listGuests(room) {
      const guests = [...(rooms.get(room)?.participants.values() ?? [])].map(guest => ({
        identity: guest.info.identity,
        name: guest.info.name,
        isSpeaking: guest.room.speakers.isSpeaking(guest),
        isMicrophoneEnabled: findTrack(guest, 'microphone')?.muted === false,
        canPublish: guest.permission.canPublish,
      }));
      const silent = (figures[room] ?? []).filter(({ identity }) => !find(room, identity));
      return [
        ...guests,
        ...silent.map(one => ({ ...one, isSpeaking: false, isMicrophoneEnabled: false, canPublish: false })),
      ];
    },
    restrict(room, identity, sources) {
      const guest = find(room, identity);
      if (!guest) return;
      const canPublishSources = sources.map(source => sourceNumbers[source]);
      const canPublish = sources.length > 0;
      guest.info.permission = new ParticipantPermission({ ...guest.permission, canPublish, canPublishSources });
      guest.publications.obey(guest.permission);
      guest.tellEverybody();
      guest.room.reconcile();
    },
    mute(room, identity, source) {
      const guest = find(room, identity);
      const track = findTrack(guest, source);
      if (!guest || !track) return;
      guest.link.send({ case: 'mute', value: { sid: track.sid, muted: true } });
      guest.publications.mute(track.sid, true);
    },
    removeGuest: (room, identity) => find(room, identity)?.dismiss(DisconnectReason.PARTICIPANT_REMOVED),
    closeRoom: room => rooms.get(room)?.close(DisconnectReason.ROOM_DELETED),
    sendData(room, topic, payload, destinationIdentities = []) {
      const packet = new DataPacket({ destinationIdentities, value: { case: 'user', value: { payload, topic } } });
      rooms.get(room)?.pass(packet, true);
    },
    sendText(room, topic, text, participantIdentity, attributes = {}) {
      const inlineContent = Buffer.from(text);
      const value = new DataStream_Header({
        streamId: randomUUID(),
        timestamp: BigInt(Date.now()),
        mimeType: 'text/plain',
        topic,
        attributes,
        inlineContent,
        totalLength: BigInt(inlineContent.length),
        contentHeader: { case: 'textHeader', value: {} },
      });
      rooms.get(room)?.pass(new DataPacket({ participantIdentity, value: { case: 'streamHeader', value } }), true);
    },
  };
}
