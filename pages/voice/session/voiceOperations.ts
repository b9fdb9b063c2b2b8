import type { VoiceDiagnosticsSummary } from '#core/diagnostics/diagnosticsService.ts';
import type { ReadableStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { OpenedScreen } from '../capture/openScreen.ts';
import type { ScreenCaptureOptions, ScreenTarget } from '../capture/screenProfiles.ts';
import type { CameraPreset } from './engine/devices/cameraPresets.ts';
import type { VoiceCredential, VoiceJoinRequest, VoiceTokenRequest } from './voiceRequests.ts';
import type { VoiceRoomContext, VoiceSessionSnapshot } from './voiceSnapshot.ts';

type Answer = Promise<ServiceResult<VoiceSessionSnapshot>>;

/** Into a room and out of it. There is one room at a time: the next takes the place of the last. */
export interface RoomEntrance {
  requestToken(request: VoiceTokenRequest): Promise<ServiceResult<VoiceCredential>>;
  join(request: VoiceJoinRequest): Answer;
  /** Enters with a credential that the caller already has. Without `renewToken` the room ends when it expires. */
  connectAuthorizedToken(
    credential: VoiceCredential,
    context: VoiceRoomContext,
    options?: {
      readonly muted?: boolean;
      readonly deafened?: boolean;
      readonly cameraEnabled?: boolean;
      readonly cameraDeviceId?: string;
      readonly renewToken?: () => Promise<ServiceResult<VoiceCredential>>;
    },
  ): Answer;
  /** After a connection that didn't come back by itself. Tries for some time. */
  reconnect(): Answer;
  canReconnect(): boolean;
  /** Comes back with a fresh credential, for somebody whose rights have changed. People notice nothing of it. */
  refreshAuthorization(isWanted?: (credential: VoiceCredential) => boolean): Promise<void>;
  /** Microphone, camera and screen are off before this waits for anything. */
  leave(): Promise<void>;
  getLocalParticipantIdentity(): string | null;
  /** What is told when people report that something went wrong. */
  getDiagnosticsSummary(): VoiceDiagnosticsSummary;
}

/** All of these also work while a room connects: they then say how it is to begin. */
export interface MediaControls {
  setMuted(muted: boolean): Answer;
  setDeafened(deafened: boolean): ServiceResult<VoiceSessionSnapshot>;
  setCameraEnabled(enabled: boolean, deviceId?: string): Answer;
  /** After a change of how the microphone's sound is processed. */
  reapplyMicrophoneProcessing(): Promise<boolean>;
}

/** In direct calls people choose for themselves, where others leave it to the room. */
export interface DirectCallMedia {
  /** In a click, where the browser had refused to play before. */
  resumeDirectCallAudio(roomName: string): Promise<void>;
  restartDirectCallCamera(roomName: string): Promise<boolean>;
  switchDirectCallCamera(roomName: string, deviceId: string): Promise<boolean>;
}

export interface PictureChoices {
  /** Say it each time a room has connected. */
  setVideoSubscriptionPlan(plan: VideoSubscriptionPlan): boolean;
  setCameraQualityPreset(preset: CameraPreset): boolean;
}

/** From 0 to 1. Each setter answers what is in force afterwards. */
export interface ListeningVolumes {
  /** What people say. */
  getMicrophoneOutputVolume(): number;
  setMicrophoneOutputVolume(volume: number): number;
  /** The sound of shared screens. */
  getScreenShareAudioVolume(): number;
  setScreenShareAudioVolume(volume: number): number;
  /** Whom the person wants to hear less loud than the others, and how loud. */
  readonly quietPeople: ReadableStore<ReadonlyMap<string, number>>;
  getRemoteParticipantVolume(identity: string): number;
  setRemoteParticipantVolume(identity: string, volume: number): boolean;
  /** Whoever is heard again is as loud as before. */
  toggleRemoteParticipant(identity: string): void;
  /**
   * For as long as somebody watches a stream: how loud its room is, or only the broadcaster's screen where they were in
   * that room before, to talk. It changes nothing that is remembered. Null ends it.
   */
  setStreamVolume(stream: StreamVolume | null): void;
}

export interface StreamVolume {
  readonly volume: number;
  readonly onlyScreenOf?: string | undefined;
}

/** What a screen shows of the others' cameras. */
export interface VideoSubscriptionPlan {
  readonly visibleParticipantIdentities: readonly string[];
  readonly focusedParticipantIdentity?: string;
  readonly visibleTileCount: number;
  readonly tileSizeByIdentity?: Readonly<Record<string, 'focus' | 'standard' | 'thumbnail'>>;
}

type ScreenShareOptions = Partial<
  Pick<ScreenCaptureOptions, 'includeAudio' | 'frameRate' | 'content' | 'serverEconomy'>
>;

/** One screen at a time in a room. */
export interface ScreenSharing {
  /** What is `captured` already, as people have seen it beforehand, belongs to the room from here on. */
  startScreenShare(
    sourceId: string,
    target?: ScreenTarget,
    label?: string,
    options?: ScreenShareOptions,
    captured?: OpenedScreen,
  ): Answer;
  stopScreenShare(): Answer;
  replaceScreenShareSource(
    sourceId: string,
    target?: ScreenTarget,
    label?: string,
    options?: ScreenShareOptions,
  ): Answer;
  setScreenShareQuality(target: ScreenTarget, options?: ScreenShareOptions): Answer;
  setScreenShareAudioEnabled(enabled: boolean): Answer;
  applyScreenShareResourceEconomy(track: MediaStreamTrack): Promise<boolean>;
  /** Measures the picture while it is shown. The answer ends that. */
  attachScreenShareVideo(shareId: string, element: HTMLVideoElement): () => void;
  /**
   * Only the focused one of several shared screens is received. Null leaves the choice to the room. Answers whether it
   * takes effect now.
   */
  setFocusedScreenShare(shareId: string | null): boolean;
  /** A screen comes in full unless it is only seen small. The answer ends this view of it. */
  receiveScreen(size: 'small' | 'full'): () => void;
  /** For cameras and screens that are shown elsewhere while this window may be hidden. The answer ends that. */
  keepPictures(): () => void;
  collectLocalPublishStats(): Promise<
    Record<'rttMs' | 'packetLossPct' | 'bitrateKbps' | 'fps' | 'width' | 'height' | 'droppedFramesPct', number | null>
  >;
}
