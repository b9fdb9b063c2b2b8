import type { QualityWord, VoiceMediaTrack, WaitingScreen } from '#voice/session/voiceSnapshot.ts';
import type { MeetingReactionKind } from '#voice/signals/reactions.ts';
import type { MeetingSessionContext } from './joinRequest.ts';
import type { MeetingPhase } from './phases.ts';
import { type MeetingCapabilities, type MeetingRole, noCapabilities } from './roles.ts';

export interface MeetingParticipant {
  /** Of the backend; "provider:" and the identity until it has told of this person. */
  readonly id: string;
  /** At the media server: the person's own id. */
  readonly identity: string;
  readonly userId: string | null;
  readonly displayName: string;
  readonly username: string | null;
  readonly avatarUrl: string | null;
  readonly role: MeetingRole;
  /** The name of their role in the community, as its people wrote it. */
  readonly communityRole: string | null;
  readonly isLocal: boolean;
  readonly isSpeaking: boolean;
  readonly microphoneEnabled: boolean;
  readonly cameraEnabled: boolean;
  /** Show it with `srcObject`. */
  readonly cameraStream: MediaStream | null;
  readonly screenSharing: boolean;
  /** False where a host has forbidden it. */
  readonly screenShareAllowed: boolean;
  readonly connectionQuality: QualityWord;
  /** "reconnecting" for whoever has dropped out for a moment, and keeps their place. */
  readonly presence: 'connected' | 'reconnecting';
}

type StageRequest = 'none' | 'requested' | 'approved' | 'denied' | 'cancelled';

/** A raised hand, and whether its owner asks for the stage. */
export interface MeetingHandQueueEntry {
  readonly participantId: string;
  readonly userId: string | null;
  readonly displayName: string;
  readonly handRaised: boolean;
  readonly handRaisedAt: string | null;
  /** Who has seen it. */
  readonly acknowledgedByUserId: string | null;
  readonly stageRequestStatus: StageRequest;
}

export interface MeetingReaction {
  readonly id: string;
  readonly identity: string;
  readonly kind: MeetingReactionKind;
}

export interface MeetingError {
  readonly code: string;
  /** Whether trying again can help. */
  readonly recoverable: boolean;
  /** What lies behind it, where another service answered. */
  readonly providerCode?: string;
  /** What a host wrote to go with it. */
  readonly note?: string;
}

export type WaitingStatus = 'waiting' | 'admitted' | 'denied' | 'cancelled' | 'expired';

/** The person's one meeting. It is replaced on every change, as are the lists in it. */
export interface MeetingSessionSnapshot {
  /** Another meeting, or the same one prepared anew, has the next number. */
  readonly generation: number;
  readonly phase: MeetingPhase;
  readonly context: MeetingSessionContext | null;
  readonly role: MeetingRole | null;
  readonly capabilities: MeetingCapabilities;
  /** In the order in which they appeared. */
  readonly participants: readonly MeetingParticipant[];
  /** The person's own request to be let in. */
  readonly waitingEntry: { readonly id: string; readonly status: WaitingStatus } | null;
  /** Since when they are inside, also while the connection returns. Null before they came in and after they left. */
  readonly insideSince: number | null;
  readonly screenShares: readonly VoiceMediaTrack[];
  /** Shared as well, while another one is watched. */
  readonly waitingScreens: readonly WaitingScreen[];
  readonly muted: boolean;
  readonly deafened: boolean;
  readonly cameraEnabled: boolean;
  readonly screenSharing: boolean;
  /** Raised hands, the first raised first, and everybody who asks for the stage. */
  readonly hands: readonly MeetingHandQueueEntry[];
  /** Of the last seconds. */
  readonly reactions: readonly MeetingReaction[];
  /** Nobody else can come in. */
  readonly isLocked: boolean;
  /** People have agreed on a time to meet here that is still to come. */
  readonly isPlanned: boolean;
  readonly error: MeetingError | null;
}

export const idleMeeting: MeetingSessionSnapshot = {
  generation: 0,
  phase: 'idle',
  context: null,
  role: null,
  capabilities: noCapabilities,
  participants: [],
  waitingEntry: null,
  insideSince: null,
  screenShares: [],
  waitingScreens: [],
  muted: true,
  deafened: false,
  cameraEnabled: false,
  screenSharing: false,
  hands: [],
  reactions: [],
  isLocked: false,
  isPlanned: false,
  error: null,
};
