import { createStore, type ReadableStore } from '#core/state/store.ts';
import { service } from '../kernel/service.ts';

/* What the counts beside destinations are made of. Each fact has one provider, which keeps it up to date. */

const fact = <Fact>(name: string, nothing: Fact) => service<ReadableStore<Fact>>(name, createStore(nothing));

/** What the person doesn't want to hear of. */
export interface NotificationPolicySnapshot {
  readonly mutedCommunityIds: readonly string[];
  readonly mutedChannelIds: readonly string[];
  readonly doNotDisturb: boolean;
  /** Their status asks for the same silence. It is chosen elsewhere. */
  readonly isBusy?: boolean;
}

/** Provided by the notifications. */
export const notificationPolicy = service<
  ReadableStore<NotificationPolicySnapshot> & { setDoNotDisturb(doNotDisturb: boolean): void }
>('notificationPolicy', {
  ...createStore<NotificationPolicySnapshot>({ mutedCommunityIds: [], mutedChannelIds: [], doNotDisturb: false }),
  setDoNotDisturb() {},
});

export interface VoicePerson {
  readonly identity: string;
  readonly name: string;
  /** Known only of the room that the person is in. */
  readonly isSpeaking?: boolean;
  readonly isMicrophoneEnabled?: boolean;
}

/** A voice channel with somebody in it that the person may see. */
export interface ActiveVoiceRoom {
  readonly communityId: string;
  readonly channelId: string;
  readonly participantCount: number;
  /** Empty for those who may not know the members. */
  readonly participants: readonly VoicePerson[];
}

export const activeVoiceRooms = fact<readonly ActiveVoiceRoom[]>('activeVoiceRooms', []);

export interface VisibleEvent {
  readonly id: string;
  readonly startsAt: string;
  readonly cancelledAt?: string | null | undefined;
  readonly currentUserRsvp?: string | null | undefined;
  readonly createdBy?: string | undefined;
}

export const visibleEvents = fact<readonly VisibleEvent[]>('visibleEvents', []);

/** How many screens are being shared that the person may watch. */
export const liveShareCount = fact('liveShareCount', 0);
