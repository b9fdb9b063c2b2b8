import type { LocalAudioTrack, Room } from 'livekit-client';
import { type AudioQualityProfile, forMusic } from '../../../audio/audioQualityProfile.ts';
import type { MicrophoneOperation } from '../../../microphone/microphoneGuardState.ts';
import type { MicrophoneTrackGuard, MicrophoneTurn } from '../../../microphone/microphoneTrackGuard.ts';
import type { MicrophoneProcessingService } from '../../../noise/microphoneProcessingService.ts';
import { isProcessorMode } from '../../../noise/noiseShieldState.ts';
import type { Ticket } from '../state.ts';
import type { MicrophoneSender } from './microphoneSender.ts';

interface Needs {
  readonly guard: MicrophoneTrackGuard;
  readonly processing: MicrophoneProcessingService;
  readonly sender: MicrophoneSender;
  /** What the person's devices are to capture. */
  getConstraints(): MediaTrackConstraints;
  getProfile(): AudioQualityProfile;
}

interface Opening {
  readonly room: Room;
  readonly code: MicrophoneOperation;
  readonly turn: MicrophoneTurn;
  readonly isWanted: Ticket;
}

/** Opens the microphone with its noise reduced as the person has chosen. Fails when nobody can be heard. */
export type OpenMicrophone = (opening: Opening) => Promise<void>;

const ideal = { channelCount: { ideal: 1 }, sampleRate: { ideal: 48_000 }, latency: { ideal: 0.02 } };
const fallbackReason = 'Standard Duzuv Azerid could not be applied. Basic microphone audio remains connected.';

export function createOpenMicrophone({ guard, processing, sender, ...needs }: Needs): OpenMicrophone {
  async function send({ room, code, turn, isWanted }: Opening, constraints: MediaTrackConstraints) {
    const track = await sender.publishMicrophoneTrack(room, constraints, isWanted);
    guard.adoptTrack(track, 'microphone', code, turn);
    return track;
  }

  async function sendSpeech(opening: Opening, base: MediaTrackConstraints): Promise<LocalAudioTrack> {
    const plan = processing.createMicrophoneCapturePlan(base);
    try {
      const track = await send(opening, plan.constraints);
      processing.verifyAppliedTrack(track.mediaStreamTrack, plan);
      const { status } = await processing.applyEnhancedToTrack(track as never);
      if (status === 'active') guard.markProcessorAttached(track);
      // The browser's own noise reduction was left out for the filter.
      else if (isProcessorMode(plan.appliedMode)) throw new Error('The noise filter could not be attached.');
      return track;
    } catch (error) {
      if (opening.turn.isOver || !opening.isWanted() || plan.appliedMode === 'off') throw error;
      // Being heard matters more than being heard without noise.
      const track = await send(opening, processing.createBasicFallback(base));
      guard.noteFallback();
      processing.markFallback(fallbackReason);
      return track;
    }
  }

  return async opening => {
    await guard.prepareProcessorReplacement(() =>
      processing.detachProcessor('Microphone processing is being reapplied.'),
    );
    const profile = needs.getProfile();
    const base = { ...needs.getConstraints(), ...ideal };
    const isMusic = profile.profile === 'music';
    const track = await (isMusic ? send(opening, forMusic(base, profile)) : sendSpeech(opening, base));
    if (isMusic) processing.clearAppliedTrack();
    if (track.mediaStreamTrack.readyState !== 'live') throw new Error('The microphone has ended.');
  };
}
