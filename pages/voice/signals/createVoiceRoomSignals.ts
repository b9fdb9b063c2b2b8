import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { readPacket, writePacket } from '../session/packetContent.ts';
import type { DataPacket } from '../session/roomMessages.ts';
import { isReactionKind, type MeetingReactionKind } from './reactions.ts';

interface VoiceReactionSignal {
  readonly id: string;
  readonly identity: string;
  readonly kind: MeetingReactionKind;
}

interface VoiceRoomSignalSnapshot {
  /** Who has a hand raised, the first one first. */
  readonly hands: readonly string[];
  readonly reactions: readonly VoiceReactionSignal[];
}

export interface VoiceRoomSignals extends ReadableStore<VoiceRoomSignalSnapshot> {
  receive(packet: Pick<DataPacket, 'topic' | 'payload' | 'senderIdentity'>): void;
  toggleHand(): Promise<ServiceResult>;
  sendReaction(kind: MeetingReactionKind): Promise<ServiceResult>;
  /** Whoever comes doesn't know of the person's hand, and has none up unless they say so. */
  welcome(identity: string): void;
  /** For those who may have taken the person for gone. */
  repeatHand(): void;
  /** Whoever leaves takes their hand along. */
  keepHands(present: readonly string[]): void;
  clear(): void;
}

interface Needs {
  getOwnIdentity(): string;
  publish(topic: string, payload: Uint8Array): Promise<ServiceResult>;
}

const topics = { hand: 'zuvan.voice.hand', reaction: 'zuvan.voice.reaction' };
const shownFor = 2_800;
/** So long people with a new connection have to say that their hand is still up. Some have said it just before. */
const returnTakes = 3_000;
const justBefore = 1_000;
const most = 48;
const nothing: VoiceRoomSignalSnapshot = { hands: [], reactions: [] };

/** Raised hands and reactions. They pass between those in the room only, and nobody keeps them. */
export function createVoiceRoomSignals({ getOwnIdentity, publish }: Needs): VoiceRoomSignals {
  const signals = createStore(nothing);
  const lastHeardOf = new Map<string, number>();

  function setHand(identity: string, isRaised: boolean): void {
    signals.update(all => {
      const { hands, reactions } = all;
      if (hands.includes(identity) === isRaised) return all;
      return { reactions, hands: isRaised ? [...hands, identity] : hands.filter(one => one !== identity) };
    });
  }
  const forget = (reaction: VoiceReactionSignal) =>
    signals.update(all => ({ ...all, reactions: all.reactions.filter(one => one !== reaction) }));

  function show(reaction: VoiceReactionSignal): void {
    signals.update(({ hands, reactions }) => {
      const others = reactions.filter(({ id }) => id !== reaction.id);
      return { hands, reactions: [...others, reaction].slice(-most) };
    });
    setTimeout(() => forget(reaction), shownFor);
  }
  const send = (topic: string, content: object) => publish(topic, writePacket(content));
  function repeatHand(): void {
    if (signals.getSnapshot().hands.includes(getOwnIdentity())) void send(topics.hand, { raised: true });
  }

  return {
    getSnapshot: signals.getSnapshot,
    subscribe: signals.subscribe,
    clear: () => signals.set(nothing),

    receive({ topic, payload, senderIdentity: identity }) {
      const content = readPacket(payload);
      if (!content) return;
      if (topic === topics.hand) {
        lastHeardOf.set(identity, Date.now());
        setHand(identity, content.raised === true);
      }
      if (topic !== topics.reaction || !isReactionKind(content.kind)) return;
      const { kind, id } = content;
      show({ identity, kind, id: typeof id === 'string' ? id : `${identity}:${Date.now()}:${kind}` });
    },

    async toggleHand() {
      const identity = getOwnIdentity();
      const raised = !signals.getSnapshot().hands.includes(identity);
      setHand(identity, raised);
      const answer = await send(topics.hand, { raised });
      if (!answer.ok) setHand(identity, !raised);
      return answer;
    },

    repeatHand,
    welcome(identity) {
      repeatHand();
      const since = Date.now() - justBefore;
      setTimeout(() => (lastHeardOf.get(identity) ?? 0) < since && setHand(identity, false), returnTakes);
    },
    keepHands(present) {
      for (const identity of signals.getSnapshot().hands) if (!present.includes(identity)) setHand(identity, false);
    },

    async sendReaction(kind) {
      const identity = getOwnIdentity();
      const reaction = { id: `${identity}:${Date.now()}:${kind}`, identity, kind };
      show(reaction);
      const answer = await send(topics.reaction, { id: reaction.id, kind });
      if (!answer.ok) forget(reaction);
      return answer;
    },
  };
}
