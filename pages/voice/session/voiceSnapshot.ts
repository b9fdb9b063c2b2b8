export type VoiceStatus =
  | 'idle'
  | 'requesting_token'
  | 'connecting'
  | 'connected'
  | 'reconnecting'
  | 'disconnected'
  | 'error'
  | 'token_error'
  | 'permission_denied';

export type QualityWord = 'excellent' | 'good' | 'poor' | 'unknown';

export interface VoiceRoomContext {
  readonly communityId: string;
  readonly communityName?: string;
  readonly channelId: string;
  readonly channelName?: string;
  /** They meet there, in a room that the community keeps for that. */
  readonly meetingRoomId?: string;
  /** They have come to watch a stream, and not to talk. */
  readonly isWatching?: true;
  /** They broadcast from a room that was opened for that alone. It is not the one where the channel's people talk. */
  readonly isBroadcasting?: true;
}

export interface VoiceParticipant {
  readonly identity: string;
  readonly name: string;
  readonly isLocal: boolean;
  readonly isSpeaking: boolean;
  readonly isMicrophoneEnabled: boolean;
  readonly isCameraEnabled: boolean;
  readonly connectionQuality: QualityWord;
}

/**
 * A camera or a shared screen. Show it with `srcObject = stream`: attached by the client of the media server, it would
 * freeze everywhere as soon as one of its views closes.
 */
export interface VoiceMediaTrack {
  readonly id: string;
  readonly participantIdentity: string;
  readonly participantName: string;
  readonly isLocal: boolean;
  /** Holds the one video track, and stays the same object as long as that track lives. */
  readonly stream: MediaStream;
  /** Only of shared screens. */
  readonly sourceLabel?: string;
}

export type WaitingScreen = Pick<VoiceMediaTrack, 'id' | 'participantIdentity' | 'participantName'>;

/** What the microphone is asked for, and what it sends. */
export interface VoiceAudioQuality {
  readonly requestedProfile: 'speech' | 'music';
  /** Null while no microphone is open. */
  readonly appliedProfile: 'speech' | 'music-stereo' | 'music-mono' | null;
  readonly requestedChannels: 1 | 2;
  readonly captureChannels: number | null;
  readonly captureSampleRate: number | null;
  readonly captureChannelCapabilityMax: number | null;
  /** In bits per second. */
  readonly publishBitrate: number;
  readonly stereo: boolean;
  readonly budgetReason: 'measured-constrained' | 'normal';
  readonly processingBypassed: boolean;
  readonly fallbackReason: string | null;
}

/** All that people see of their connection to a room. It is replaced on every change, as are the lists in it. */
export interface VoiceSessionSnapshot {
  readonly status: VoiceStatus;
  readonly roomName: string | null;
  readonly roomContext: VoiceRoomContext | null;
  readonly muted: boolean;
  /** Nothing of the others is received. */
  readonly deafened: boolean;
  readonly canSpeak: boolean;
  readonly canUseCamera: boolean;
  readonly canShareScreen: boolean;
  readonly cameraEnabled: boolean;
  readonly screenSharing: boolean;
  readonly cameraTracks: readonly VoiceMediaTrack[];
  readonly screenShares: readonly VoiceMediaTrack[];
  /** Shared as well, but only one screen of others is received: `setFocusedScreenShare` chooses it. */
  readonly waitingScreens: readonly WaitingScreen[];
  /** The person themselves first. */
  readonly participants: readonly VoiceParticipant[];
  /** Those who have only come to watch what somebody shares: they can't be heard, and hear the others. */
  readonly watchers: readonly VoiceParticipant[];
  readonly connectionQuality: QualityWord;
  readonly audioQuality: VoiceAudioQuality;
  /** In a direct call, the others can't be heard before a click allows it. */
  readonly audioPlaybackBlocked: boolean;
  /** In the person's language. */
  readonly error: string | null;
  readonly errorCode: string | null;
}

export const idleVoice: VoiceSessionSnapshot = {
  status: 'idle',
  roomName: null,
  roomContext: null,
  muted: false,
  deafened: false,
  canSpeak: false,
  canUseCamera: false,
  canShareScreen: false,
  cameraEnabled: false,
  screenSharing: false,
  cameraTracks: [],
  screenShares: [],
  waitingScreens: [],
  participants: [],
  watchers: [],
  connectionQuality: 'unknown',
  audioQuality: {
    requestedProfile: 'speech',
    appliedProfile: null,
    requestedChannels: 1,
    captureChannels: null,
    captureSampleRate: null,
    captureChannelCapabilityMax: null,
    publishBitrate: 64_000,
    stereo: false,
    budgetReason: 'normal',
    processingBypassed: false,
    fallbackReason: null,
  },
  audioPlaybackBlocked: false,
  error: null,
  errorCode: null,
};
