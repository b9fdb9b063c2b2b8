/*
 * Keeps the choice between speech and music on the device and turns it into what is published.
 * Stored values and changes both pass through `normalize`, so the store holds a complete, valid
 * profile. `createAudioPublishOptions` then decides: speech takes its bitrate from a recent
 * measurement, music from the choice, and its stereo from the captured channels. The reserve for
 * the microphone and the description read these finished options instead of deciding again.
 */
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { VoiceAudioQuality } from '../session/voiceSnapshot.ts';

/**
 * Reading and writing must share this key. Under another one, what is already stored would no
 * longer be found.
 */
const key = 'zuvan.voice.audio-quality-profile.v1';

export type AudioProfile = 'speech' | 'music';

/**
 * What `normalize` returns. A new field needs its fallback there, or it is dropped on reading and
 * on each change.
 */
export interface AudioQualityProfile {
  readonly profile: AudioProfile;
  readonly musicBitrate: 128_000 | 192_000;
  /** With headphones or a cable nothing can echo, and music sounds better without the protection. */
  readonly directInputConfirmed: boolean;
}

/** What somebody measured to be left for speech. */
export interface AudioBandwidthBudget {
  /**
   * Just 'measured-constrained' lowers the bitrate of speech. With another reason the numbers
   * below are ignored.
   */
  readonly reason: string;
  readonly availableAudioBitrate: number;
  /**
   * Compared with `Date.now()`, so it has to come from the same kind of clock, in milliseconds
   * since the epoch.
   */
  readonly measuredAtMs: number;
}

/** As the client of the media server takes them. */
export interface AudioPublishOptions {
  readonly audioPreset: { readonly maxBitrate: number };
  readonly forceStereo: boolean;
  readonly dtx: boolean;
  /**
   * Redundant audio costs bandwidth, so `reserveForMicrophone` counts the bitrate 2.5 times:
   * 64_000 needs 160_000. At 32_000 that would be 80_000, which is raised to the minimum of
   * 96_000.
   */
  readonly red: boolean;
}

/** What is known of an open microphone. */
export interface CapturedAudio {
  readonly channelCount?: number | undefined;
  readonly sampleRate?: number | undefined;
  /** What the device could capture at most. */
  readonly maxChannelCount?: number | undefined;
}

export interface AudioQualityProfileStore extends ReadableStore<AudioQualityProfile> {
  /**
   * Returns the whole profile as it holds after the change, which may differ from what was asked
   * if a value wasn't valid.
   */
  change(part: Partial<AudioQualityProfile>): AudioQualityProfile;
}

export function createAudioQualityProfileStore(storage: PageStorage): AudioQualityProfileStore {
  const store = createStore(normalize(storage.readJson(key)));
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    change(part) {
      // A key that is passed as undefined still overwrites the old value, and `normalize` then
      // puts the default there. Leave a key out to keep its value.
      store.set(normalize({ ...store.getSnapshot(), ...part }));
      // The store has changed already, so the choice holds in this page even if it can't be
      // written. The failure is reported, not thrown.
      if (!storage.writeJson(key, store.getSnapshot())) devicePreferencePersistence.reportPreferenceWriteFailure(key);
      return store.getSnapshot();
    },
  };
}

export const audioQualityProfileStore = createAudioQualityProfileStore(localPageStorage);

/**
 * Takes anything, also null or a value of an older shape. Each field is judged alone, so one bad
 * value doesn't cost the others. With nothing usable the result is speech, 192_000 and no
 * confirmed direct input.
 */
function normalize(value: unknown): AudioQualityProfile {
  const { profile, musicBitrate, directInputConfirmed } = isRecord(value) ? value : {};
  return {
    profile: profile === 'music' ? 'music' : 'speech',
    musicBitrate: musicBitrate === 128_000 ? 128_000 : 192_000,
    directInputConfirmed: directInputConfirmed === true,
  };
}

const fullSpeech = 64_000;
const budgetLastsMs = 15_000;

/**
 * Picks one of three steps for speech. With 50_000 available it is 48_000, with 47_999 it is
 * 32_000, and from 64_000 up it stays full. 32_000 is the lowest step, however little was
 * measured.
 */
function limitSpeech(budget: AudioBandwidthBudget | undefined): number {
  // Without a budget the reason is undefined, which leads to the full bitrate below.
  const { reason, availableAudioBitrate: available = 0, measuredAtMs = 0 } = budget ?? {};
  const age = Date.now() - measuredAtMs;
  // A negative age means that the clock was set back since the measurement, or that another clock
  // made it. Such a number says nothing about now.
  const isFresh = age >= 0 && age <= budgetLastsMs;
  // Written as a negated range so that NaN, too, ends at the full bitrate.
  if (reason !== 'measured-constrained' || !isFresh || !(available > 0 && available < fullSpeech)) return fullSpeech;
  return available < 48_000 ? 32_000 : 48_000;
}

/**
 * The budget counts for speech alone, `musicBitrate` and the captured channels for music alone.
 */
export function createAudioPublishOptions(
  { profile, musicBitrate }: Pick<AudioQualityProfile, 'profile' | 'musicBitrate'>,
  captured: CapturedAudio = {},
  budget?: AudioBandwidthBudget,
): AudioPublishOptions {
  // `dtx` sends next to nothing during silence, which suits speech with its pauses. Quiet passages
  // of music would suffer, so music goes without it.
  if (profile === 'speech')
    return { audioPreset: { maxBitrate: limitSpeech(budget) }, forceStereo: false, dtx: true, red: true };
  // The microphone has to report two channels. An unknown maximum doesn't speak against them, but
  // a maximum of 1 does, and an unknown `channelCount` means mono.
  const isStereo = captured.channelCount === 2 && (captured.maxChannelCount ?? 2) >= 2;
  return { audioPreset: { maxBitrate: musicBitrate }, forceStereo: isStereo, dtx: false, red: false };
}

/** Of a shared screen. */
export const createSystemAudioOptions = (channelCount: number | undefined): AudioPublishOptions =>
  createAudioPublishOptions({ profile: 'music', musicBitrate: 192_000 }, { channelCount });

/** What a shared screen leaves free, so that the voice never suffers from the picture. In bits per second. */
export const reserveForMicrophone = ({ audioPreset, red }: AudioPublishOptions): number =>
  Math.ceil(Math.max(96_000, audioPreset.maxBitrate * (red ? 2.5 : 1)));

/** Voice filters would take music for noise. */
export const forMusic = (
  { echoCancellation = true, ...base }: MediaTrackConstraints,
  { directInputConfirmed }: Pick<AudioQualityProfile, 'directInputConfirmed'>,
): MediaTrackConstraints & { voiceIsolation: boolean } => ({
  ...base,
  channelCount: { ideal: 2 },
  sampleRate: { ideal: 48_000 },
  autoGainControl: false,
  noiseSuppression: false,
  voiceIsolation: false,
  echoCancellation: directInputConfirmed ? false : echoCancellation,
});

/** Without `captured` no microphone is open, and only the wish can be told. */
export function describeAudioQuality(
  stored: AudioQualityProfile,
  captured?: CapturedAudio,
  published = createAudioPublishOptions(stored, captured),
): VoiceAudioQuality {
  const isMusic = stored.profile === 'music';
  const { forceStereo: stereo, audioPreset } = published;
  // Without an open microphone mono is no fallback yet, since nothing has been captured.
  const isMono = isMusic && captured !== undefined && !stereo;
  function findApplied(): VoiceAudioQuality['appliedProfile'] {
    if (!captured) return null;
    if (!isMusic) return 'speech';
    return stereo ? 'music-stereo' : 'music-mono';
  }
  // The bitrate comes from the published options even while no microphone is open. Whether the
  // budget limited it is told from that number, so speech at 48_000 counts as constrained and
  // music at 128_000 doesn't.
  return {
    requestedProfile: stored.profile,
    appliedProfile: findApplied(),
    requestedChannels: isMusic ? 2 : 1,
    captureChannels: captured?.channelCount ?? null,
    captureSampleRate: captured?.sampleRate ?? null,
    captureChannelCapabilityMax: captured?.maxChannelCount ?? null,
    publishBitrate: audioPreset.maxBitrate,
    stereo,
    budgetReason: !isMusic && audioPreset.maxBitrate < fullSpeech ? 'measured-constrained' : 'normal',
    processingBypassed: isMusic && captured !== undefined,
    fallbackReason: isMono
      ? 'The input did not confirm two captured channels; music is published in mono without synthesizing stereo.'
      : null,
  };
}
