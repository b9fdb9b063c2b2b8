import { DisconnectReason } from '@livekit/protocol';
import { bytesOf, toBase64Url } from '../backend/core/bytes.ts';
import { Refusal } from '../backend/core/schema.ts';
import type { MediaSource, RoomGrant, TokenClaims } from '../sfu/accessToken.ts';
import type { MediaServer } from '../sfu/startMediaServer.ts';

/** Where the page answers the client of the media server itself. */
export const roomsPath = '/media';

/** What the backend has done to somebody in a room. */
export type RoomOrder =
  | { readonly does: 'end'; readonly reason: DisconnectReason }
  | { readonly does: 'restrict'; readonly sources: readonly MediaSource[] }
  | { readonly does: 'mute'; readonly source: MediaSource };

interface Person {
  readonly identity: string;
  readonly name: string;
}
/** Who sits in which room of the demo's world, and says nothing. */
export type Sitters = Readonly<Record<string, readonly Person[]>>;
/** What the page reads in its token. */
export interface RoomClaims extends TokenClaims {
  readonly others: readonly Person[];
}

interface Guest extends Person {
  readonly page: MessagePort;
  isMicrophoneEnabled: boolean;
  canPublish: boolean;
}

const lifetime = 600;
const encode = (value: object) => toBase64Url(bytesOf(JSON.stringify(value)));

/** Stands in for the media server where there is none: rooms can be entered, and nobody is heard there. */
export function createLoneRooms(address: string, sitters: Sitters) {
  const guests = new Map<string, Map<string, Guest>>();
  const sittersOf = (room: string) => (sitters[room] ?? []).filter(({ identity }) => !guests.get(room)?.has(identity));
  const order = (room: string, identity: string, what: RoomOrder) =>
    guests.get(room)?.get(identity)?.page.postMessage(what);

  const mediaServer: MediaServer = {
    url: `${address.replace(/^http/, 'ws')}${roomsPath}`,
    issueToken({ room, identity, name, sources, canPublishData = true }: RoomGrant) {
      // They would wait for a picture that never comes.
      if (!canPublishData) throw new Refusal(503, 'MEDIA_SERVER_MISSING', 'There is no media server.');
      const now = Math.floor(Date.now() / 1_000);
      const canPublish = sources.length > 0;
      const rights = { canPublish, canSubscribe: true, canPublishData, canPublishSources: sources } as const;
      const others = sittersOf(room).filter(other => other.identity !== identity);
      const claims = {
        sub: identity,
        name,
        nbf: now - 5,
        exp: now + lifetime,
        video: { roomJoin: true, room, ...rights },
        others,
      } satisfies RoomClaims;
      const expiresAt = new Date(claims.exp * 1_000).toISOString();
      // Nobody checks it but the page that it is for.
      return { token: `${encode({ alg: 'none' })}.${encode(claims)}.unsigned`, expiresAt };
    },
    listGuests: room => [
      ...[...(guests.get(room)?.values() ?? [])].map(guest => ({ ...guest, isSpeaking: false })),
      ...sittersOf(room).map(one => ({ ...one, isSpeaking: false, isMicrophoneEnabled: false, canPublish: false })),
    ],
    restrict(room, identity, sources) {
      const guest = guests.get(room)?.get(identity);
      if (guest) guest.canPublish = sources.length > 0;
      order(room, identity, { does: 'restrict', sources });
    },
    mute: (room, identity, source) => order(room, identity, { does: 'mute', source }),
    removeGuest: (room, identity) =>
      order(room, identity, { does: 'end', reason: DisconnectReason.PARTICIPANT_REMOVED }),
    closeRoom(room) {
      for (const identity of guests.get(room)?.keys() ?? [])
        order(room, identity, { does: 'end', reason: DisconnectReason.ROOM_DELETED });
    },
    sendData() {},
    sendText() {},
    interrupt: () => () => {},
    stop: async () => {},
  };

  return {
    mediaServer,
    /** Somebody is in a room for as long as their page keeps the port open, and tells through it whether they are muted. */
    seat(room: string, { identity, name }: Person, page: MessagePort): void {
      const all = guests.get(room) ?? new Map<string, Guest>();
      guests.set(room, all);
      order(room, identity, { does: 'end', reason: DisconnectReason.DUPLICATE_IDENTITY });
      const guest = { identity, name, page, isMicrophoneEnabled: false, canPublish: true };
      all.set(identity, guest);
      page.onmessage = ({ data }: MessageEvent<boolean>) => {
        guest.isMicrophoneEnabled = data;
      };
      page.addEventListener('close', () => {
        if (all.get(identity) === guest) all.delete(identity);
      });
    },
  };
}
