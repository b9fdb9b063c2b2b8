import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { RadioGroup } from '#ui/choices/RadioGroup.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { isBeingMade } from '../../clips/clipMedia.ts';
import type { ClipRecording, ReplayAudience } from '../../clips/clipRecords.ts';
import { clipScreensText } from '../../texts/clipScreensText.ts';
import { clipsText } from '../../texts/clipsText.ts';
import './BroadcastEndedPanel.css';

interface BroadcastEndedPanelProps {
  recording: ClipRecording;
  /** Null when nobody has counted them. */
  peakViewers: number | null;
  onSaveAudience: (audience: ReplayAudience) => Promise<ServiceResult>;
  onWatch: () => void;
  onRetry: () => void;
}

const audiences = ['PUBLIC', 'FOLLOWERS', 'COMMUNITY', 'PRIVATE'] as const;

const words = {
  READY: 'state.ready',
  FAILED: 'state.failed',
  REMOVED: 'state.removed',
  DELETED: 'state.removed',
  QUEUED: 'state.queued',
  REQUESTED: 'state.queued',
  PENDING: 'state.queued',
  PROCESSING: 'state.processing',
} as const;

const isKnown = (state: string): state is keyof typeof words => Object.hasOwn(words, state);

/** How it stands with the recording of a stream, and who finds it. */
export function BroadcastEndedPanel({
  recording,
  peakViewers,
  onSaveAudience,
  onWatch,
  onRetry,
}: BroadcastEndedPanelProps) {
  const { t, locale } = clipsText.useTexts();
  const { t: tScreens } = clipScreensText.useTexts();
  const { state, title, durationMs, communityName, progress, allowedAudiences } = recording;
  const [chosen, setChosen] = useState<ReplayAudience>();
  const [isBusy, setBusy] = useState(false);

  const names = {
    PUBLIC: t('ended.PUBLIC'),
    FOLLOWERS: t('ended.FOLLOWERS'),
    COMMUNITY: t('ended.COMMUNITY', { community: communityName ?? '' }),
    PRIVATE: t('ended.PRIVATE'),
  };
  const offered = audiences.filter(
    audience => allowedAudiences.includes(audience) && (audience !== 'COMMUNITY' || communityName !== null),
  );
  const current = recording.audience ?? 'PRIVATE';
  const audience = offered.find(one => one === chosen) ?? offered.find(one => one === current) ?? null;
  const word = isKnown(state) ? words[state] : 'state.unavailable';
  const share = state === 'PROCESSING' && progress !== null ? Math.min(Math.max(progress, 0), 100) : undefined;
  const isGone = word === 'state.failed' || word === 'state.removed';

  async function save(next: ReplayAudience) {
    setBusy(true);
    const answer = await onSaveAudience(next);
    setBusy(false);
    if (answer.ok) setChosen(undefined);
    else pushFailure(answer.error);
  }
  return (
    <div className="clips-ended">
      <p>
        <strong>{title}</strong>
        <small>
          {[
            communityName,
            writeDuration(durationMs / 1000),
            t(word),
            share !== undefined && writePercent(share / 100, locale),
          ]
            .filter(Boolean)
            .join(' · ')}
        </small>
        {peakViewers !== null && <small>{t('ended.peak', { count: peakViewers })}</small>}
      </p>
      {word === 'state.ready' && (
        <Button size="s" icon="play" onClick={onWatch}>
          {tScreens('creator.watch')}
        </Button>
      )}
      {isBeingMade(state) && <Progress label={t(word)} max={100} value={share} />}
      {word === 'state.failed' && (
        <Notice tone="danger" icon="warning" action={{ label: t('ended.retry'), onSelect: onRetry }}>
          {t('ended.failed')}. {t('ended.failedText')}
        </Notice>
      )}
      {offered.length > 0 && !isGone && (
        <>
          <h3>{t('ended.audience')}</h3>
          <RadioGroup
            label={t('ended.audience')}
            value={audience}
            disabled={isBusy}
            options={offered.map(value => ({ value, label: names[value] }))}
            onChange={setChosen}
          />
          <Button
            kind="primary"
            busy={isBusy}
            disabled={!audience || audience === current}
            onClick={() => void save(audience!)}
          >
            {t(audience === 'PRIVATE' ? 'ended.save' : 'ended.add')}
          </Button>
        </>
      )}
    </div>
  );
}
