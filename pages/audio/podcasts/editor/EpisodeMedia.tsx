import { useRef } from 'react';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { AudioCover } from '../../frame/AudioCover.tsx';
import { isPlayable } from '../parts/isPlayable.ts';
import { PlayEpisode } from '../parts/PlayEpisode.tsx';
import { podcastText } from '../parts/podcastText.ts';
import { writeMinutes } from '../parts/writeMinutes.ts';
import { type MediaKind, mediaRules } from '../podcastUpload.ts';
import type { FailedUpload, RunningUpload } from './useEpisodeWork.ts';

interface EpisodeMediaProps {
  episode: PodcastEpisode | undefined;
  upload: RunningUpload | undefined;
  failed: FailedUpload | undefined;
  /** A file needs an episode, and that a title. */
  hasTitle: boolean;
  isBusy: boolean;
  onChoose(kind: MediaKind, file: File): Promise<void>;
}

/** The recording and the cover of an episode. Nobody else hears or sees them before it is published. */
export function EpisodeMedia({ episode, upload, failed, hasTitle, isBusy, onChoose }: EpisodeMediaProps) {
  const { t, locale } = podcastText.useTexts();
  const hasAudio = isPlayable(episode);
  const hasCover = Boolean(episode?.coverStoragePath ?? episode?.coverUrl);
  const isFree = hasTitle && !isBusy && !upload;
  return (
    <>
      <section>
        <h2>{t('editor.audio')}</h2>
        {episode && hasAudio && (
          <p className="audio-editor-heard">
            <PlayEpisode small episode={episode} />
            {writeMinutes(episode.durationSeconds, locale)}
          </p>
        )}
        <ChooseFile kind="audio" isReplaced={hasAudio} disabled={!isFree} onChoose={onChoose} />
        <small>{t(hasTitle ? 'editor.audioHint' : 'editor.titleFirst')}</small>
      </section>
      {upload && (
        <div className="audio-editor-upload">
          <span role="status">{joinLabel(t(`editor.${upload.stage}`), upload.name, locale)}</span>
          <Progress label={t(`editor.${upload.stage}`)} value={upload.percent} max={100} />
          <small>{writePercent(upload.percent / 100, locale)}</small>
          <Button size="s" kind="quiet" onClick={upload.cancel}>
            {t('editor.cancelUpload')}
          </Button>
        </div>
      )}
      {failed && <UploadNotice failed={failed} onRetry={() => void onChoose(failed.kind, failed.file)} />}
      <section>
        <h2>{t('editor.cover')}</h2>
        {episode && hasCover && <AudioCover audio={episode} large />}
        <ChooseFile kind="cover" isReplaced={hasCover} disabled={!isFree} onChoose={onChoose} />
        <small>{t('editor.coverHint')}</small>
      </section>
    </>
  );
}

interface ChooseFileProps extends Pick<EpisodeMediaProps, 'onChoose'> {
  kind: MediaKind;
  isReplaced: boolean;
  disabled: boolean;
}

const verbs = {
  audio: { add: 'editor.addAudio', replace: 'editor.replaceAudio' },
  cover: { add: 'editor.addCover', replace: 'editor.replaceCover' },
} as const satisfies Record<MediaKind, unknown>;

function ChooseFile({ kind, isReplaced, disabled, onChoose }: ChooseFileProps) {
  const { t } = podcastText.useTexts();
  const input = useRef<HTMLInputElement>(null);
  const label = t(verbs[kind][isReplaced ? 'replace' : 'add']);
  return (
    <>
      <FileInput
        ref={input}
        label={label}
        accept={Object.entries(mediaRules[kind].types)
          .map(([type, ending]) => `${type},.${ending}`)
          .join()}
        onChoose={([file]) => void onChoose(kind, file)}
      />
      <Button icon={kind === 'audio' ? 'waveform' : 'image'} disabled={disabled} onClick={() => input.current?.click()}>
        {label}
      </Button>
    </>
  );
}

/** A file that can't be used has to be another one; with everything else it's worth trying again. */
function UploadNotice({ failed: { error, kind }, onRetry }: { failed: FailedUpload; onRetry(): void }) {
  const { t, locale } = podcastText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const { code } = error;
  const isCanceled = code === 'CANCELED';
  const isUseless = code === 'PODCAST_MEDIA_LENGTH' || code === 'PODCAST_MEDIA_TYPE' || code === 'PODCAST_MEDIA_SIZE';
  function explain(): string {
    if (code === 'PODCAST_MEDIA_TYPE' || code === 'PODCAST_MEDIA_SIZE') return t(`media.${code}.${kind}`);
    if (code === 'PODCAST_MEDIA_LENGTH' || code === 'PODCAST_MEDIA_UPLOAD' || code === 'CANCELED')
      return t(`media.${code}`);
    return explainFailure(error, locale);
  }
  return (
    <Notice
      {...(!isCanceled && { tone: 'danger', icon: 'warning' })}
      action={isUseless ? undefined : { label: tCommon('action.retry'), onSelect: onRetry }}
    >
      {explain()}
    </Notice>
  );
}
