import type { ReadableStore } from '#core/state/store.ts';
import { service } from '#shell/kernel/service.ts';

interface VoiceCallUser {
  readonly id: string;
  readonly name: string;
  readonly avatarUrl?: string | undefined;
}

export type VoiceCallRoom =
  | {
      readonly kind: 'community';
      readonly communityId: string;
      readonly channelId: string;
      readonly communityName: string;
      readonly channelName: string;
    }
  | {
      readonly kind: 'direct';
      readonly conversationId: string;
      readonly callId: string;
      readonly callType: 'voice' | 'video';
      readonly startedAt: string;
    }
  | {
      readonly kind: 'group';
      readonly groupId: string;
      readonly groupName: string;
      readonly callId: string;
      readonly callType: 'voice' | 'video';
      readonly startedAt: string;
    };

interface Invitation {
  readonly inviteId: string;
  readonly room: VoiceCallRoom;
  readonly createdAt: string;
  readonly expiresAt: string;
}

export interface IncomingVoiceCall extends Invitation {
  readonly caller: VoiceCallUser;
}

export interface OutgoingVoiceCall extends Invitation {
  readonly target: VoiceCallUser;
  readonly status: 'ringing' | 'accepted' | 'declined' | 'busy' | 'timeout' | 'canceled' | 'failed';
  readonly failureMessage?: string | undefined;
}

/** At most one call each way. */
export interface CallInvitationState {
  readonly incoming: IncomingVoiceCall | null;
  readonly outgoing: OutgoingVoiceCall | null;
}

export interface CallInvitations extends ReadableStore<CallInvitationState> {
  /** Listens for calls until the answer is called. The person's name may arrive later than their id. */
  start(readUser: () => VoiceCallUser): () => void;
  /** Answers where to go, or null when there is nothing to accept or the backend refused. */
  accept(): Promise<VoiceCallRoom | null>;
  decline(): Promise<boolean>;
  cancel(): Promise<void>;
  dismissOutgoing(): void;
  /** Brings the person into the call that they have accepted. */
  enter(room: VoiceCallRoom): void;
}

/** Provided by the calls. Without it nobody rings. */
export const callInvitations = service<CallInvitations | null>('callInvitations', null);
