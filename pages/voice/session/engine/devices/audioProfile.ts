import { createTaskQueues } from '#core/state/taskQueues.ts';
import { failure } from '#core/values/serviceResult.ts';
import type {
  AudioBandwidthBudget,
  AudioProfile,
  AudioQualityProfile,
  AudioQualityProfileStore,
} from '../../../audio/audioQualityProfile.ts';
import { voiceText } from '../../voiceText.ts';
import type { VoiceResult, VoiceState } from '../state.ts';
import type { Microphone } from './microphone.ts';

const failed = 'VOICE_AUDIO_PROFILE_FAILED';

interface Needs {
  readonly state: VoiceState;
  readonly microphone: Microphone;
  readonly store: AudioQualityProfileStore;
}

export interface AudioProfileChanges {
  getAudioQualityProfile(): AudioProfile;
  setAudioQualityProfile(profile: AudioProfile): Promise<VoiceResult>;
  getMusicAudioPreferences(): { readonly bitrate: number; readonly directInputConfirmed: boolean };
  setMusicAudioPreferences(change: {
    readonly bitrate?: AudioQualityProfile['musicBitrate'];
    readonly directInputConfirmed?: boolean;
  }): Promise<VoiceResult>;
  /** What somebody has measured to be left for speech. Say it again when that changes. */
  setAudioBandwidthBudget(budget: AudioBandwidthBudget | undefined): Promise<VoiceResult>;
  getBudget(): AudioBandwidthBudget | undefined;
}

/** Changes how the microphone sounds, also while somebody speaks. What can't be had leaves everything as it was. */
export function createAudioProfileChanges({ state, microphone, store }: Needs): AudioProfileChanges {
  const enqueue = createTaskQueues();
  let budget: AudioBandwidthBudget | undefined;

  const change = (part: Partial<AudioQualityProfile>) =>
    enqueue('profile', async (): Promise<VoiceResult> => {
      const before = store.getSnapshot();
      store.change(part);
      // Outside of a room the next one begins with it.
      if (!state.room || (await microphone.reapply('mode_switch'))) {
        state.clearError(failed);
        return state.succeed();
      }
      store.change(before);
      await microphone.reapply('mode_switch');
      state.publish({ errorCode: failed, error: voiceText('hdMedia.profileRestored') });
      return failure(failed, 'The audio profile could not be applied.');
    });

  return {
    getAudioQualityProfile: () => store.getSnapshot().profile,
    setAudioQualityProfile: profile => change({ profile }),
    getMusicAudioPreferences() {
      const { musicBitrate: bitrate, directInputConfirmed } = store.getSnapshot();
      return { bitrate, directInputConfirmed };
    },
    setMusicAudioPreferences: ({ bitrate, ...rest }) =>
      change({ ...rest, ...(bitrate !== undefined && { musicBitrate: bitrate }) }),
    setAudioBandwidthBudget(next) {
      budget = next;
      return change({});
    },
    getBudget: () => budget,
  };
}
