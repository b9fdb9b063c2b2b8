import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uploadOnce } from '#core/backend/uploadOnce.ts';
import { uploadProgress } from '#core/backend/uploadProgress.ts';
import { forgetOrigin } from '#core/values/forgetOrigin.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { PodcastEpisode } from '../catalogue/audioRecords.ts';
import { removeUseless } from '../catalogue/removeUseless.ts';
import { coverRules } from '../frame/coverRules.ts';
import { prepareCover } from '../frame/prepareCover.ts';
import { type PodcastPublisherService, podcastPublisherService } from './podcastPublisherService.ts';

export type MediaKind = 'audio' | 'cover';

const mebibyte = 1_048_576;

/** What may be stored, with the ending of its file. */
export const mediaRules = {
  audio: {
    bucket: 'podcast-audio',
    folder: 'audio',
    largest: 100 * mebibyte,
    types: {
      'audio/mpeg': 'mp3',
      'audio/mp4': 'm4a',
      'audio/ogg': 'ogg',
      'audio/wav': 'wav',
      'audio/webm': 'webm',
    } as Readonly<Record<string, string>>,
  },
  cover: coverRules,
} as const;

/** Systems call the same formats by several names. */
const otherNames: Readonly<Record<string, string>> = {
  'audio/mp3': 'audio/mpeg',
  'audio/x-m4a': 'audio/mp4',
  'audio/m4a': 'audio/mp4',
  'audio/x-wav': 'audio/wav',
  'audio/wave': 'audio/wav',
  'audio/vnd.wave': 'audio/wav',
  // Browsers call every such file a film, also one that is only heard.
  'video/webm': 'audio/webm',
};

const refusals = {
  type: failure('PODCAST_MEDIA_TYPE'),
  size: failure('PODCAST_MEDIA_SIZE'),
  length: failure('PODCAST_MEDIA_LENGTH'),
  store: failure('PODCAST_MEDIA_UPLOAD', 'Corvela could not upload this private Podcast file.'),
  canceled: failure('CANCELED'),
};

/** Where each step of an upload begins, in percent. */
const beginnings = { validating: 8, uploading: 35, finalizing: 82 } as const;

export interface PodcastUploadProgress {
  readonly stage: keyof typeof beginnings;
  readonly percent: number;
}

export interface PodcastMediaUploadRequest {
  readonly episode: Pick<PodcastEpisode, 'id' | 'communityId' | 'audioStoragePath' | 'coverStoragePath'>;
  readonly kind: MediaKind;
  readonly file: File;
  readonly signal: AbortSignal;
  readonly onProgress?: (progress: PodcastUploadProgress) => void;
}

interface UploadNeeds extends Pick<ServiceBackend, 'getClient'> {
  readonly publishing: Pick<PodcastPublisherService, 'updatePodcastMedia'>;
  /** In whole seconds; 0 for what can't be played. */
  readonly measure: (file: File, signal: AbortSignal) => Promise<number>;
}

/** Stores a recording or a cover, and gives it to its episode. Whatever doesn't get there leaves no file behind. */
export function createPodcastUpload({ getClient, publishing, measure }: UploadNeeds) {
  return async ({ episode, kind, file, signal, onProgress }: PodcastMediaUploadRequest): Promise<ServiceResult> => {
    const begin = (stage: PodcastUploadProgress['stage']) => onProgress?.({ stage, percent: beginnings[stage] });
    begin('validating');
    const { bucket, folder, largest, types } = mediaRules[kind];
    const nameType = ({ type }: File) => otherNames[type] ?? type;
    if (!types[nameType(file)]) return refusals.type;
    if (!file.size || file.size > largest) return refusals.size;
    const durationSeconds = kind === 'audio' ? await measure(file, signal) : 0;
    if (signal.aborted) return refusals.canceled;
    if (kind === 'audio' && !durationSeconds) return refusals.length;

    const content = await (kind === 'cover' ? prepareCover : forgetOrigin)(file);
    const { size } = content;
    const type = nameType(content);
    const place = `communities/${episode.communityId}/podcasts/${episode.id}/${folder}`;
    const path = `${place}/${crypto.randomUUID()}.${types[type]}`;
    const files = getClient()?.storage.from(bucket);
    begin('uploading');
    const unfollow = uploadProgress.follow(bucket, path, share => {
      const { uploading, finalizing } = beginnings;
      onProgress?.({ stage: 'uploading', percent: Math.round(uploading + share * (finalizing - uploading)) });
    });
    const storing = ask(
      getClient,
      // A file goes under its own type, whatever else is said.
      ({ storage }) => uploadOnce(path, storage.from(bucket).upload(path, content.slice(0, size, type))),
      refusals.store,
    );
    const stopped = new Promise<ServiceFailure>(resolve =>
      signal.addEventListener('abort', () => resolve(refusals.canceled), { once: true }),
    );
    const stored = await Promise.race([storing, stopped]);
    unfollow();
    if (signal.aborted) {
      // The client can't break off. Nobody has to wait for it, and what gets there is removed again.
      void storing.then(({ ok }) => void (ok && files?.remove([path])));
      return refusals.canceled;
    }
    if (!stored.ok) return stored;
    begin('finalizing');
    const media = kind === 'cover' ? { kind, path } : { kind, path, type, size, durationSeconds };
    const answer = await publishing.updatePodcastMedia(episode.id, media);
    const replaced = kind === 'audio' ? episode.audioStoragePath : episode.coverStoragePath;
    await removeUseless({ getClient }, answer, { bucket, path, replaced });
    return answer;
  };
}

export const uploadMedia = createPodcastUpload({
  ...serviceBackend,
  publishing: podcastPublisherService,
  measure: measureSound,
});

const patience = 8_000;

async function measureSound(file: File, signal: AbortSignal): Promise<number> {
  const url = URL.createObjectURL(file);
  const sound = new Audio();
  const measured = Promise.withResolvers<number>();
  const giveUp = () => measured.resolve(0);
  const timer = setTimeout(giveUp, patience);
  signal.addEventListener('abort', giveUp, { once: true });
  sound.preload = 'metadata';
  sound.onloadedmetadata = () => measured.resolve(sound.duration);
  sound.onerror = giveUp;
  sound.src = url;
  const seconds = await measured.promise;
  clearTimeout(timer);
  signal.removeEventListener('abort', giveUp);
  sound.removeAttribute('src');
  URL.revokeObjectURL(url);
  return Number.isFinite(seconds) ? Math.max(0, Math.round(seconds)) : 0;
}
