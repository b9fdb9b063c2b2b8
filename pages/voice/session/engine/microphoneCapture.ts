import type { AudioCaptureOptions, LocalAudioTrack, Room } from 'livekit-client';
import {
  type AudioBandwidthBudget,
  type AudioPublishOptions,
  type AudioQualityProfile,
  type CapturedAudio,
  createAudioPublishOptions,
  describeAudioQuality,
  forMusic,
} from '../../audio/audioQualityProfile.ts';
import type {
  MicrophoneOperation,
  MicrophoneTrackGuard,
  MicrophoneTurn,
} from '../../microphone/microphoneTrackGuard.ts';
import type { MicrophoneProcessingService } from '../../noise/microphoneProcessingService.ts';
import type { VoiceAudioQuality } from '../voiceSnapshot.ts';
import { findTrack } from './trackSource.ts';

interface Needs {
  readonly guard: MicrophoneTrackGuard;
  readonly processing: MicrophoneProcessingService;
  /** What the person's devices are to capture. */
  getConstraints(): MediaTrackConstraints;
  getProfile(): AudioQualityProfile;
  getBudget(): AudioBandwidthBudget | undefined;
  /** People may have muted while a device was opening. */
  isMuted(): boolean;
}

/** How the microphone was last opened and sent. */
interface Sent {
  readonly captureKey: string;
  readonly options: AudioPublishOptions;
}

export interface MicrophoneCapture {
  /** Captures and sends, or only unmutes what is captured as it should be. Fails when nobody can be heard. */
  open(room: Room, code: MicrophoneOperation, turn: MicrophoneTurn): Promise<LocalAudioTrack>;
  /** Silent when this returns, whatever else is under way. */
  silence(): void;
  describe(): VoiceAudioQuality;
  forget(): void;
}

const ideal = { channelCount: { ideal: 1 }, sampleRate: { ideal: 48_000 }, latency: { ideal: 0.02 } };
const fallbackReason = 'Standard Duzuv Azerid could not be applied. Basic microphone audio remains connected.';

export function createMicrophoneCapture(needs: Needs): MicrophoneCapture {
  const { guard, processing } = needs;
  let held: LocalAudioTrack | undefined;
  let sent: Sent | undefined;

  const hear = () => {
    if (held) held.mediaStreamTrack.enabled = !needs.isMuted();
  };

  /** Sends it anew only when it has to be encoded in another way: the others hear a gap. */
  async function send({ localParticipant }: Room, constraints: MediaTrackConstraints, profile: AudioQualityProfile) {
    const captureKey = JSON.stringify(constraints);
    const known = findTrack(localParticipant, 'microphone')?.track as LocalAudioTrack | undefined;
    if (!known) {
      const [track] = await localParticipant.createTracks({ audio: constraints as AudioCaptureOptions });
      held = track as LocalAudioTrack;
    } else {
      held = known;
      const isOver = known.mediaStreamTrack.readyState === 'ended';
      if (isOver || captureKey !== sent?.captureKey) await known.restartTrack(constraints as AudioCaptureOptions);
    }
    hear();
    const options = createAudioPublishOptions(profile, readCapture(held), needs.getBudget());
    const isSentSo = known && JSON.stringify(options) === JSON.stringify(sent?.options);
    if (known && !isSentSo) await localParticipant.unpublishTrack(held, false);
    if (!isSentSo) await localParticipant.publishTrack(held, { ...options, source: held.source });
    if (held.isMuted) await held.unmute();
    hear();
    sent = { captureKey, options };
    return held;
  }

  async function openProcessed(room: Room, code: MicrophoneOperation, turn: MicrophoneTurn) {
    const profile = needs.getProfile();
    const base = { ...needs.getConstraints(), ...ideal };
    if (profile.profile === 'music') {
      const track = await send(room, forMusic(base, profile), profile);
      processing.clearAppliedTrack();
      guard.adoptTrack(track, 'microphone', code, turn);
      return track;
    }
    const plan = processing.createMicrophoneCapturePlan(base);
    try {
      const track = await send(room, plan.constraints, profile);
      processing.verifyAppliedTrack(track.mediaStreamTrack, plan);
      guard.adoptTrack(track, 'microphone', code, turn);
      const { status } = await processing.applyEnhancedToTrack(track as never);
      if (status === 'active') guard.markProcessorAttached(track);
      return track;
    } catch (error) {
      if (turn.isOver || plan.appliedMode === 'off') throw error;
      // Being heard matters more than being heard without noise.
      const track = await send(room, processing.createBasicFallback(base), profile);
      guard.adoptTrack(track, 'microphone', code, turn);
      guard.noteFallback();
      processing.markFallback(fallbackReason);
      return track;
    }
  }

  return {
    async open(room, code, turn) {
      await guard.prepareProcessorReplacement(() =>
        processing.detachProcessor('Microphone processing is being reapplied.'),
      );
      const track = await openProcessed(room, code, turn);
      if (track.mediaStreamTrack.readyState !== 'live') throw new Error('The microphone has ended.');
      return track;
    },
    silence() {
      if (held) held.mediaStreamTrack.enabled = false;
    },
    describe() {
      const isOpen = held?.mediaStreamTrack.readyState === 'live';
      return describeAudioQuality(
        needs.getProfile(),
        isOpen ? readCapture(held!) : undefined,
        isOpen ? sent?.options : undefined,
      );
    },
    forget() {
      held = undefined;
      sent = undefined;
    },
  };
}

function readCapture({ mediaStreamTrack }: LocalAudioTrack): CapturedAudio {
  const { channelCount, sampleRate } = mediaStreamTrack.getSettings();
  const maxChannelCount = mediaStreamTrack.getCapabilities().channelCount?.max;
  return { channelCount, sampleRate, maxChannelCount };
}
