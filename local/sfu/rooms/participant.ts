import {
  ConnectionQuality,
  DataPacket,
  type DisconnectReason,
  type JoinRequest,
  LeaveRequest_Action,
  NegotiatedDataChannelID,
  ParticipantInfo,
  ParticipantInfo_State,
  ParticipantPermission,
} from '@livekit/protocol';
import { sourceNumbers, type TokenClaims } from '../accessToken.ts';
import { type ClientMedia, createClientMedia } from '../media/clientMedia.ts';
import type { Offer } from '../negotiation/readOffer.ts';
import { type ClientTransport, createClientTransport } from '../transport/clientTransport.ts';
import type { MediaPort } from '../transport/mediaPort.ts';
import { createId } from './createId.ts';
import { Publications } from './publications.ts';
import type { Room } from './room.ts';
import { type Request, SignalLink } from './signalLink.ts';
import { Subscriptions } from './subscriptions.ts';

/** Somebody in a room, from one window. */
export class Participant {
  readonly info: ParticipantInfo;
  readonly claims: TokenClaims;
  readonly room: Room;
  readonly port: MediaPort;
  readonly receivesAtOnce: boolean;
  readonly link = new SignalLink(request => this.#answer(request));
  readonly publications = new Publications(this);
  readonly subscriptions = new Subscriptions(this);
  readonly media: ClientMedia = createClientMedia(() => this.transport);
  transport!: ClientTransport;
  /** Of the data that arrived in order. After a lost connection the client sends again what may be missing. */
  lastData = 0;

  constructor(room: Room, claims: TokenClaims, join: JoinRequest, port: MediaPort) {
    this.room = room;
    this.claims = claims;
    this.port = port;
    this.receivesAtOnce = join.connectionSettings?.autoSubscribe ?? true;
    const { canPublish, canSubscribe, canPublishData, canPublishSources } = claims.video;
    this.info = new ParticipantInfo({
      sid: createId('PA'),
      identity: claims.sub,
      name: claims.name,
      state: ParticipantInfo_State.JOINED,
      joinedAt: BigInt(Math.floor(Date.now() / 1000)),
      joinedAtMs: BigInt(Date.now()),
      clientProtocol: join.clientInfo?.clientProtocol ?? 0,
      capabilities: join.clientInfo?.capabilities ?? [],
      permission: new ParticipantPermission({
        canPublish,
        canSubscribe,
        canPublishData,
        canPublishSources: canPublishSources.map(source => sourceNumbers[source]),
      }),
    });
    this.subscriptions.answer(join.publisherOffer!);
  }

  get permission(): ParticipantPermission {
    return this.info.permission!;
  }
  /** Others see somebody only when they can send them something. */
  get isActive(): boolean {
    return this.info.state === ParticipantInfo_State.ACTIVE;
  }

  /** Answers where the client reaches its transport. */
  admit({ name, fingerprint }: Offer): { name: string; password: string } {
    this.transport ??= createClientTransport(this.port, fingerprint, {
      onConnected: () => {
        this.info.state = ParticipantInfo_State.ACTIVE;
        this.tellEverybody();
        this.room.reconcile();
      },
      onMedia: this.media.receive,
      onControl: this.media.receiveControl,
      onData: (stream, data) => this.#pass(stream, data),
    });
    return this.transport.admit(name);
  }

  #answer({ case: kind, value }: Request): void {
    if (kind === 'ping') this.link.send({ case: 'pong', value: BigInt(Date.now()) });
    if (kind === 'pingReq') {
      const timestamp = BigInt(Date.now());
      this.link.send({ case: 'pongResp', value: { lastPingTimestamp: value.timestamp, timestamp } });
    }
    if (kind === 'offer') this.subscriptions.answer(value);
    if (kind === 'addTrack') this.publications.announce(value);
    if (kind === 'mute') this.publications.mute(value.sid, value.muted);
    if (kind === 'subscription') this.subscriptions.choose(value);
    if (kind === 'trackSetting') this.subscriptions.set(value);
    if (kind === 'leave') this.room.remove(this);
  }

  /** Passes a message on to the others, in the name of the one who really sent it. */
  #pass(stream: number, data: Buffer): void {
    const isReliable = stream === NegotiatedDataChannelID.NDCI_RELIABLE;
    if (!this.permission.canPublishData || (!isReliable && stream !== NegotiatedDataChannelID.NDCI_LOSSY)) return;
    const packet = DataPacket.fromBinary(data);
    if (isReliable && packet.sequence) {
      if (packet.sequence <= this.lastData) return;
      this.lastData = packet.sequence;
    }
    packet.participantSid = this.info.sid;
    packet.participantIdentity = this.info.identity;
    this.room.pass(packet, isReliable, this);
  }

  /** Tells everybody, this participant included, how things stand. */
  tellEverybody(): void {
    this.info.version++;
    this.info.tracks = [...this.publications.tracks.values()].map(({ info }) => info);
    this.info.isPublisher = this.info.tracks.length > 0;
    for (const other of this.room.participants.values()) {
      if (other === this || this.info.state !== ParticipantInfo_State.JOINED) {
        other.link.send({ case: 'update', value: { participants: [this.info] } });
      }
    }
  }

  /** Ends the connection from this side. */
  dismiss(reason: DisconnectReason): void {
    this.link.send({ case: 'leave', value: { reason, action: LeaveRequest_Action.DISCONNECT } });
    this.room.remove(this);
  }

  measureQuality(): ConnectionQuality {
    if (!this.transport.isConnected || Date.now() - this.transport.lastSeen > 7000) return ConnectionQuality.LOST;
    const loss = this.media.report();
    if (loss > 0.1) return ConnectionQuality.POOR;
    return loss > 0.03 ? ConnectionQuality.GOOD : ConnectionQuality.EXCELLENT;
  }

  /** Who closes a window says goodbye, so these have lost their connection, and may find it again. */
  get isGone(): boolean {
    const isSilent = Date.now() - this.transport.lastSeen > 5000;
    return this.link.isAwayFor(isSilent ? 15_000 : 30_000);
  }
}
