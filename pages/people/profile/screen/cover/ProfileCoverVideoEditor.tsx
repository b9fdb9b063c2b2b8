import { useEffect, useRef, useState } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import { useHasLeft } from '#core/loading/useHasLeft.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { failure, type ServiceError } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { explainFailure, pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { PageVideo } from '#ui/media/PageMedia.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { coverVideoService, longestFilm, mostBytes } from './coverVideoService.ts';

interface Chosen {
  readonly file: File;
  readonly address: string;
  /** In milliseconds, once it is known. */
  readonly duration?: number;
}

const unfit = failure('COVER_VIDEO_INVALID');

/** Puts a short film over one's own cover, or takes it away. */
export function ProfileCoverVideoEditor() {
  const { t, locale } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const { userId } = useShell();
  const chooser = useRef<HTMLInputElement>(null);
  const current = useLoaded(userId, signal => coverVideoService.readCoverVideo(userId, false, signal));
  const unread = useFailure(current);
  const [chosen, setChosen] = useState<Chosen>();
  const hasLeft = useHasLeft();
  const [refusal, setRefusal] = useState<ServiceError>();
  const [isSaving, setSaving] = useState(false);
  const state = current.data;
  const address = chosen?.address;
  useEffect(() => () => void (address && URL.revokeObjectURL(address)), [address]);

  function choose(file: File) {
    const isFit = file.size > 0 && file.size <= mostBytes;
    setRefusal(isFit ? undefined : unfit.error);
    setChosen(isFit ? { file, address: URL.createObjectURL(file) } : undefined);
  }

  async function save(film: File | null) {
    if (!state || isSaving) return;
    setSaving(true);
    setRefusal(undefined);
    const answer = await coverVideoService.writeCoverVideo(userId, state.revision, film);
    setSaving(false);
    if (!answer.ok) setRefusal(answer.error);
    // They would believe that nobody sees the film any more.
    if (!answer.ok && hasLeft()) pushFailure(answer.error);
    // Also after a refusal: another window may have changed it.
    current.reload();
    if (answer.ok) setChosen(undefined);
  }

  const measure = (seconds: number) => setChosen(last => last && { ...last, duration: seconds * 1000 });
  const duration = chosen?.duration;
  const isFit = duration !== undefined && duration > 0 && duration <= longestFilm;
  const problem = refusal ?? (duration !== undefined && !isFit ? unfit.error : undefined);
  // Then nothing is wrong with the film.
  const isUnheard = problem?.code === 'NETWORK';
  return (
    <section className="people-cover-video">
      {chosen && (
        <PageVideo
          src={chosen.address}
          controls
          muted
          playsInline
          onLoadedMetadata={event => measure(event.currentTarget.duration)}
          onError={() => measure(Number.POSITIVE_INFINITY)}
        />
      )}
      <div>
        <h3>{t('coverVideo.title')}</h3>
        <small>{t('coverVideo.hint')}</small>
      </div>
      <FileInput
        ref={chooser}
        accept="video/mp4,.mp4"
        label={t('coverVideo.choose')}
        onChoose={([file]) => choose(file)}
      />
      {state?.duration && (
        <Button kind="quiet" disabled={isSaving} onClick={() => void save(null)}>
          {t('coverVideo.remove')}
        </Button>
      )}
      <Button disabled={!state || isSaving} onClick={() => chooser.current?.click()}>
        {t('coverVideo.choose')}
      </Button>
      {chosen && (
        <Button kind="primary" busy={isSaving} disabled={!state || !isFit} onClick={() => void save(chosen.file)}>
          {tCommon('action.save')}
        </Button>
      )}
      {unread && (
        <Notice tone="danger" icon="warning" action={{ label: tCommon('action.tryAgain'), onSelect: current.reload }}>
          {explainFailure(unread, locale, true)}
        </Notice>
      )}
      {problem && (
        <Notice tone="danger" icon="warning">
          {explainFailure(problem, locale, true, undefined, isUnheard ? undefined : t('coverVideo.failed'))}
        </Notice>
      )}
    </section>
  );
}
