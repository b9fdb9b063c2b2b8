import type { AudioCaptureOptions, LocalAudioTrack, Room } from 'livekit-client';
import {
  type AudioBandwidthBudget,
  type AudioPublishOptions,
  type AudioQualityProfile,
  type CapturedAudio,
  createAudioPublishOptions,
  describeAudioQuality,
} from '../../../audio/audioQualityProfile.ts';
import type { VoiceAudioQuality } from '../../voiceSnapshot.ts';
import type { Ticket } from '../state.ts';
import { findTrack } from '../trackSource.ts';
import { openTrack } from './openTrack.ts';

interface Needs {
  getProfile(): AudioQualityProfile;
  getBudget(): AudioBandwidthBudget | undefined;
  /** People may have muted while a device was opening. */
  isMuted(): boolean;
  /** The hardware of the system's own microphone. Undefined where people have chosen another, or nobody can tell. */
  getSystemHardware(): string | undefined;
}

export interface MicrophoneSender {
  /** Captures and sends, or only unmutes what is captured and sent as it should be. */
  publishMicrophoneTrack(room: Room, constraints: MediaTrackConstraints, isWanted: Ticket): Promise<LocalAudioTrack>;
  /** Nobody hears anything when this returns, whatever else is under way. */
  silence(): void;
  /** Lets go of the device at once. */
  release(): void;
  describe(): VoiceAudioQuality;
}

export function createMicrophoneSender({ getProfile, getBudget, isMuted, ...needs }: Needs): MicrophoneSender {
  let held: LocalAudioTrack | undefined;
  /** How the microphone was last captured and sent. */
  let last:
    | {
        readonly captureKey: string;
        readonly options: AudioPublishOptions;
        readonly hardware: string | undefined;
      }
    | undefined;

  /** Once somebody has plugged in a headset, the system's own microphone may be another. An open capture stays behind. */
  function isLeftBehind({ mediaStreamTrack }: LocalAudioTrack): boolean {
    const wanted = needs.getSystemHardware();
    // After an unplugged one the client has changed over by itself.
    const isThere = [last?.hardware, mediaStreamTrack.getSettings().groupId].includes(wanted);
    return Boolean(wanted && last?.hardware) && !isThere;
  }

  /** Answers whether it was open before. */
  async function capture({ localParticipant }: Room, constraints: AudioCaptureOptions, isWanted: Ticket) {
    const known = findTrack(localParticipant, 'microphone')?.track as LocalAudioTrack | undefined;
    if (!known) {
      held = (await openTrack(localParticipant, { audio: constraints }, isWanted)) as LocalAudioTrack;
      return { track: held, isKnown: false };
    }
    held = known;
    const isOver = known.mediaStreamTrack.readyState === 'ended' || isLeftBehind(known);
    // The client writes into what it is given.
    if (isOver || JSON.stringify(constraints) !== last?.captureKey) await known.restartTrack({ ...constraints });
    return { track: known, isKnown: true };
  }

  return {
    async publishMicrophoneTrack(room, constraints, isWanted) {
      const { localParticipant } = room;
      const systemHardware = needs.getSystemHardware();
      const { track, isKnown } = await capture(room, constraints as AudioCaptureOptions, isWanted);
      track.mediaStreamTrack.enabled = !isMuted();
      const options = createAudioPublishOptions(getProfile(), readCapture(track), getBudget());
      // The others hear a gap when it is sent anew, so that happens only for another encoding.
      if (!isKnown || JSON.stringify(options) !== JSON.stringify(last?.options)) {
        if (isKnown) await localParticipant.unpublishTrack(track, false);
        await localParticipant.publishTrack(track, { ...options, source: track.source });
      }
      if (track.isMuted) await track.unmute();
      track.mediaStreamTrack.enabled = !isMuted();
      // The devices are often listed only after the first capture.
      const hardware = systemHardware ?? track.mediaStreamTrack.getSettings().groupId;
      last = { captureKey: JSON.stringify(constraints), options, hardware };
      return track;
    },
    silence() {
      if (held) held.mediaStreamTrack.enabled = false;
    },
    release() {
      held?.stop();
      held = undefined;
      last = undefined;
    },
    describe() {
      const isOpen = held?.mediaStreamTrack.readyState === 'live';
      return describeAudioQuality(
        getProfile(),
        isOpen ? readCapture(held!) : undefined,
        isOpen ? last?.options : undefined,
      );
    },
  };
}

function readCapture({ mediaStreamTrack }: LocalAudioTrack): CapturedAudio {
  const { channelCount, sampleRate } = mediaStreamTrack.getSettings();
  return { channelCount, sampleRate, maxChannelCount: mediaStreamTrack.getCapabilities().channelCount?.max };
}
