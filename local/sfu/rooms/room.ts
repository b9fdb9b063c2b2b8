import {
  type ConnectionQuality,
  type DataPacket,
  DataPacket_Kind,
  DisconnectReason,
  NegotiatedDataChannelID,
  type ParticipantInfo,
  ParticipantInfo_State,
} from '@livekit/protocol';
import type { WebSocket } from 'ws';
import { createId } from './createId.ts';
import type { SeatedFigure } from './figures.ts';
import type { Participant } from './participant.ts';
import type { Track } from './publications.ts';
import { createSpeakers } from './speakers.ts';
import { describeServer, welcome } from './welcome.ts';

const serverInfo = describeServer('local');
const score: Partial<Record<ConnectionQuality, number>> = { 0: 1, 1: 3, 2: 5 };

/** Lasts as long as somebody is in it. */
export class Room {
  readonly name: string;
  readonly participants = new Map<string, Participant>();
  /** The last of each person who has left. */
  readonly #departed = new Map<string, ParticipantInfo>();
  readonly #sid = createId('RM');
  readonly #figures: readonly SeatedFigure[];
  readonly #onEmpty: () => void;
  readonly speakers = createSpeakers();
  readonly #qualities = new WeakMap<Participant, ConnectionQuality>();
  readonly #timers = [
    setInterval(() => this.#recover(), 20),
    setInterval(() => this.#listen(), 300),
    setInterval(() => this.#inspect(), 1000),
  ];

  constructor(name: string, figures: readonly SeatedFigure[], onEmpty: () => void) {
    this.name = name;
    this.#figures = figures;
    this.#onEmpty = onEmpty;
  }

  /** Who is here already, from another window, has to go. */
  enter(participant: Participant, socket: WebSocket): void {
    const { identity } = participant.info;
    const former = this.participants.get(identity);
    this.participants.set(identity, participant);
    former?.dismiss(DisconnectReason.DUPLICATE_IDENTITY);
    const room = { sid: this.#sid, name: this.name };
    const others = this.#othersThan(participant);
    participant.link.attach(socket, welcome({ room, serverInfo, participant: participant.info, others }));
  }

  /** What was said before anybody noticed the lost connection never arrived: who has left, and who is here. */
  resume(participant: Participant, socket: WebSocket): void {
    const { link, lastData, info } = participant;
    link.attach(socket, { case: 'reconnect', value: { serverInfo, lastMessageSeq: lastData } });
    const departed = [...this.#departed.values()].filter(({ identity }) => identity !== info.identity);
    link.send({ case: 'update', value: { participants: [...departed, info, ...this.#othersThan(participant)] } });
  }

  #othersThan(participant: Participant): ParticipantInfo[] {
    const others = [...this.participants.values()].filter(other => other !== participant && other.isActive);
    return [...others, ...this.#seated()].map(({ info }) => info);
  }

  remove(participant: Participant): void {
    const { info, publications, subscriptions, transport, link } = participant;
    if (info.state === ParticipantInfo_State.DISCONNECTED) return;
    info.state = ParticipantInfo_State.DISCONNECTED;
    this.#departed.set(info.identity, info);
    const isReplaced = this.participants.get(info.identity) !== participant;
    if (!isReplaced) this.participants.delete(info.identity);
    publications.tracks.clear();
    participant.tellEverybody();
    subscriptions.end();
    transport.close();
    link.close();
    this.reconcile();
    if (this.participants.size === 0) this.#end();
  }

  close(reason: DisconnectReason): void {
    for (const participant of [...this.participants.values()]) participant.dismiss(reason);
  }

  #end(): void {
    for (const timer of this.#timers) clearInterval(timer);
    for (const figure of this.#figures) figure.leave();
    this.#onEmpty();
  }

  /** After anything that changes who receives what. */
  reconcile(): void {
    for (const { subscriptions } of this.participants.values()) subscriptions.reconcile();
    for (const { publications } of this.participants.values()) publications.tellDemand();
  }

  /** Whoever opens a window takes their figure's place. */
  #seated = () => this.#figures.filter(({ info }) => !this.participants.has(info.identity));

  /** All that can be received here. */
  tracks(): Track[] {
    const active = [...this.participants.values()].filter(({ isActive }) => isActive);
    return [...active.map(({ publications }) => publications), ...this.#seated()].flatMap(({ tracks }) => [
      ...tracks.values(),
    ]);
  }

  findTrack(sid: string): Track | undefined {
    return this.tracks().find(({ info }) => info.sid === sid);
  }

  /** To those whom the message names, or to all others. */
  pass(packet: DataPacket, isReliable: boolean, from?: Participant): void {
    packet.kind = isReliable ? DataPacket_Kind.RELIABLE : DataPacket_Kind.LOSSY;
    const stream = isReliable ? NegotiatedDataChannelID.NDCI_RELIABLE : NegotiatedDataChannelID.NDCI_LOSSY;
    const data = Buffer.from(packet.toBinary());
    const { destinationIdentities: named } = packet;
    for (const other of this.participants.values()) {
      const isMeant = named.length === 0 || named.includes(other.info.identity);
      if (other !== from && other.isActive && isMeant) other.transport.sendData(stream, data, isReliable);
    }
  }

  #recover(): void {
    for (const { media } of this.participants.values()) media.recover();
  }

  #listen(): void {
    const speakers = this.speakers.listen([...this.participants.values()]);
    if (speakers.length === 0) return;
    for (const { link } of this.participants.values()) link.send({ case: 'speakersChanged', value: { speakers } });
  }

  #inspect(): void {
    const updates: { participantSid: string; quality: ConnectionQuality; score: number }[] = [];
    let hasChanged = false;
    for (const participant of [...this.participants.values()]) {
      if (participant.isGone) this.remove(participant);
      if (!participant.isActive) continue;
      participant.publications.tellDemand();
      const quality = participant.measureQuality();
      hasChanged ||= this.#qualities.get(participant) !== quality;
      this.#qualities.set(participant, quality);
      updates.push({ participantSid: participant.info.sid, quality, score: score[quality] ?? 0 });
    }
    // Whoever has just come hears of all of them.
    if (!hasChanged) return;
    for (const { link } of this.participants.values()) link.send({ case: 'connectionQuality', value: { updates } });
  }
}
