import {
  type AddTrackRequest,
  ConnectionQuality,
  DisconnectReason,
  JoinRequest,
  LeaveRequest_Action,
  ParticipantInfo,
  ParticipantInfo_State,
  ParticipantPermission,
  type SessionDescription,
  SignalRequest,
  SignalResponse,
  type TrackInfo,
  TrackSource,
  WrappedJoinRequest,
  WrappedJoinRequest_Compression,
} from '@livekit/protocol';
import { fromBase64, textOf } from '../backend/core/bytes.ts';
import type { MediaSource } from '../sfu/accessToken.ts';
import { createId } from '../sfu/rooms/createId.ts';
import { describeTrack } from '../sfu/rooms/describeTrack.ts';
import type { Request, Response } from '../sfu/rooms/signalLink.ts';
import { describeServer, welcome } from '../sfu/rooms/welcome.ts';
import type { RoomClaims, RoomOrder } from './loneRooms.ts';
import type { Ask } from './question.ts';

const sourceNumbers: Readonly<Record<MediaSource, TrackSource>> = {
  microphone: TrackSource.MICROPHONE,
  camera: TrackSource.CAMERA,
  screen_share: TrackSource.SCREEN_SHARE,
  screen_share_audio: TrackSource.SCREEN_SHARE_AUDIO,
};

/**
 * A room in which nobody else is heard. It speaks to the unmodified client as the media server would, and a second
 * connection in the same page takes what the client sends, and lets it go.
 */
export async function serveLoneRoom(client: MessagePort, address: string, ask: Ask): Promise<void> {
  const { searchParams } = new URL(address);
  const [, claims = ''] = (searchParams.get('access_token') ?? '').split('.');
  const { sub: identity, name, video, others }: RoomClaims = JSON.parse(textOf(fromBase64(claims)));
  const join = await readJoinRequest(searchParams.get('join_request') ?? '');
  const send = (message: Response) => client.postMessage(new SignalResponse({ message }).toBinary().slice().buffer);
  // Whoever lost the room begins anew: nothing of it is kept.
  if (join.reconnect) {
    send({ case: 'leave', value: { reason: DisconnectReason.STATE_MISMATCH, action: LeaveRequest_Action.RECONNECT } });
    return client.close();
  }

  const world = ask({ about: 'room', room: video.room, identity, name });
  const server = new RTCPeerConnection();
  const tracks = new Map<string, TrackInfo>();
  const permit = (sources: readonly MediaSource[]) =>
    new ParticipantPermission({
      canPublish: sources.length > 0,
      canSubscribe: true,
      canPublishData: true,
      canPublishSources: sources.map(source => sourceNumbers[source]),
    });
  const person = new ParticipantInfo({
    sid: createId('PA'),
    identity,
    name,
    state: ParticipantInfo_State.JOINED,
    joinedAtMs: BigInt(Date.now()),
    permission: permit(video.canPublishSources),
  });

  function tell() {
    person.version++;
    person.tracks = [...tracks.values()];
    person.isPublisher = tracks.size > 0;
    send({ case: 'update', value: { participants: [person] } });
    world.postMessage(person.tracks.some(({ source, muted }) => source === TrackSource.MICROPHONE && !muted));
  }
  function mute(sid: string, muted: boolean) {
    const track = tracks.get(sid);
    if (!track || track.muted === muted) return;
    track.muted = muted;
    tell();
  }
  function publish(request: AddTrackRequest) {
    const track = describeTrack(request);
    tracks.set(track.sid, track);
    send({ case: 'trackPublished', value: { cid: request.cid, track } });
    tell();
  }
  /** What the client sends no more has no section of its own in its latest offer. */
  async function answer({ sdp, id }: SessionDescription) {
    await server.setRemoteDescription({ type: 'offer', sdp });
    await server.setLocalDescription();
    while (server.iceGatheringState !== 'complete') {
      await new Promise(done => server.addEventListener('icegatheringstatechange', done, { once: true }));
    }
    const own = server.localDescription?.sdp ?? '';
    send({ case: 'answer', value: { type: 'answer', sdp: own, id, midToTrackId: {} } });
    const known = [...tracks.values()].filter(({ codecs }) => codecs.some(({ cid }) => sdp.includes(cid)));
    if (known.length === tracks.size) return;
    tracks.clear();
    for (const track of known) tracks.set(track.sid, track);
    tell();
  }
  function leave() {
    client.close();
    world.close();
    server.close();
  }
  function hear({ case: kind, value }: Request): unknown {
    if (kind === 'ping') return send({ case: 'pong', value: BigInt(Date.now()) });
    if (kind === 'pingReq') {
      const timestamp = BigInt(Date.now());
      return send({ case: 'pongResp', value: { lastPingTimestamp: value.timestamp, timestamp } });
    }
    if (kind === 'offer') return answer(value);
    if (kind === 'trickle') return server.addIceCandidate(JSON.parse(value.candidateInit));
    if (kind === 'addTrack') return publish(value);
    if (kind === 'mute') return mute(value.sid, value.muted);
    if (kind === 'leave') return leave();
    return undefined;
  }

  server.onconnectionstatechange = () => {
    if (server.connectionState !== 'connected' || person.state === ParticipantInfo_State.ACTIVE) return;
    person.state = ParticipantInfo_State.ACTIVE;
    tell();
    const quality = { participantSid: person.sid, quality: ConnectionQuality.EXCELLENT, score: 5 };
    send({ case: 'connectionQuality', value: { updates: [quality] } });
  };
  world.onmessage = ({ data: order }: MessageEvent<RoomOrder>) => {
    if (order.does === 'end') {
      send({ case: 'leave', value: { reason: order.reason, action: LeaveRequest_Action.DISCONNECT } });
      return leave();
    }
    const isMeant = ({ source }: TrackInfo) =>
      order.does === 'mute'
        ? source === sourceNumbers[order.source]
        : !order.sources.some(allowed => sourceNumbers[allowed] === source);
    for (const { sid } of [...tracks.values()].filter(isMeant)) {
      if (order.does === 'mute') {
        send({ case: 'mute', value: { sid, muted: true } });
        mute(sid, true);
      } else {
        tracks.delete(sid);
        send({ case: 'trackUnpublished', value: { trackSid: sid } });
      }
    }
    if (order.does === 'restrict') person.permission = permit(order.sources);
    tell();
  };
  client.addEventListener('close', leave);

  const around = others.map(other => {
    const permission = new ParticipantPermission({ canSubscribe: true, canPublish: true, canPublishData: true });
    return new ParticipantInfo({ ...other, sid: createId('PA'), state: ParticipantInfo_State.ACTIVE, permission });
  });
  const room = { sid: createId('RM'), name: video.room };
  send(welcome({ room, serverInfo: describeServer('demo'), participant: person, others: around }));
  // One after the other: a way to the client can't be taken before its offer.
  let last: Promise<unknown> = join.publisherOffer ? answer(join.publisherOffer) : Promise.resolve();
  client.onmessage = ({ data }) => {
    const request = SignalRequest.fromBinary(new Uint8Array(data)).message;
    last = last.then(() => hear(request)).catch(error => console.error('The demo could not answer:', error));
  };
}

async function readJoinRequest(text: string): Promise<JoinRequest> {
  const { compression, joinRequest } = WrappedJoinRequest.fromBinary(fromBase64(text));
  if (compression !== WrappedJoinRequest_Compression.GZIP) return JoinRequest.fromBinary(joinRequest);
  const unpacked = new Blob([joinRequest.slice()]).stream().pipeThrough(new DecompressionStream('gzip'));
  return JoinRequest.fromBinary(new Uint8Array(await new Response(unpacked).arrayBuffer()));
}
