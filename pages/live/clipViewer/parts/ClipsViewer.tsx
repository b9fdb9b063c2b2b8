import { type ReactNode, useEffect, useRef, useState } from 'react';
import '#ui/controls/Heard.css';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { useClipEventTracker } from '../../clips/clipEvents.ts';
import { isPlayableClipState } from '../../clips/clipMedia.ts';
import type { ClipEventKind, ClipItem } from '../../clips/clipRecords.ts';
import { useClipVisibility } from '../../clips/useClipVisibility.ts';
import { clipScreensText } from '../../texts/clipScreensText.ts';
import { ClipActionRail, type ClipActions } from './ClipActionRail.tsx';
import type { ClipDetailsProps } from './ClipDetails.tsx';
import { ClipStage, togglePlaying } from './ClipStage.tsx';
import { CLIP_FEEDS, type ClipFeed } from './clipFeeds.ts';
import { RailButton } from './RailButton.tsx';
import { UpNext } from './UpNext.tsx';
import { useViewerInput } from './useViewerInput.ts';
import type { Step } from './viewerInput.ts';
import './ClipsViewer.css';

interface ClipsViewerProps extends Omit<ClipDetailsProps, 'item'> {
  clips: readonly ClipItem[];
  /** Undefined while it is awaited, and where there is none. */
  current: ClipItem | undefined;
  /** Whether the person stays with the current clip. */
  isResting: boolean;
  /** Each one brings the focus here, so that the keys are for the clips. */
  arrivals: number;
  feed: ClipFeed;
  onFeedChange: (feed: ClipFeed) => void;
  onChoose: (clip: ClipItem) => void;
  isLoading: boolean;
  hasFailed: boolean;
  onRetry: () => void;
  /** How many recordings of their own the person has, where there are no clips. */
  recordingCount: number;
  onRecordings: () => void;
  /** Undefined after the last page. */
  onLoadMore: (() => void) | undefined;
  actions: ClipActions;
  onJoinLive: (clip: ClipItem) => void;
  onPlaybackEvent: (clip: ClipItem, kind: ClipEventKind) => void;
  /** The comments of the current clip, in place of what comes next. */
  aside: ReactNode;
}

/** One clip at a time. Arrow keys, the wheel and the buttons beside it lead to the next. */
export function ClipsViewer({
  clips,
  current,
  isResting,
  arrivals,
  feed,
  onFeedChange,
  onChoose,
  isLoading,
  hasFailed,
  onRetry,
  recordingCount,
  onRecordings,
  onLoadMore,
  actions,
  onPlaybackEvent,
  aside,
  ...stage
}: ClipsViewerProps) {
  const { t } = clipScreensText.useTexts();
  const viewer = useRef<HTMLElement>(null);
  const video = useRef<HTMLVideoElement>(null);
  const [muted, setMuted] = useState(true);
  const [observe, isVisible] = useClipVisibility();
  const isPlayable = current !== undefined && isPlayableClipState(current.state);
  const track = useClipEventTracker(isPlayable && isResting ? current : undefined, isVisible, onPlaybackEvent);

  const place = current ? clips.indexOf(current) : -1;
  const before = clips[place - 1];
  const after = place < 0 ? undefined : clips[place + 1];
  function step(by: Step) {
    const next = by < 0 ? before : after;
    if (next) onChoose(next);
    else if (by > 0 && !isLoading) onLoadMore?.();
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever came by the navigation would move that with the arrow keys
  useEffect(() => viewer.current?.focus({ preventScroll: true }), [arrivals]);
  useViewerInput({
    viewer,
    onStep: step,
    onKey(key) {
      if (!isPlayable) return false;
      if (key === ' ') togglePlaying(video.current);
      else if (key === 'm') setMuted(!muted);
      else if (key === 'l') actions.onLike(current);
      else return false;
      return true;
    },
  });

  const coming = [...clips.slice(place + 1), ...clips.slice(0, Math.max(place, 0))];
  const next = coming.filter(({ state }) => isPlayableClipState(state)).slice(0, 6);
  return (
    <>
      <Page ref={viewer} tabIndex={-1} className="clips-page" label={t('viewer.title')} aria-busy={isLoading}>
        <nav aria-label={t('viewer.feeds')}>
          <h1>{t('viewer.title')}</h1>
          <Segmented
            label={t('viewer.feeds')}
            value={feed}
            options={CLIP_FEEDS.map(value => ({ value, label: t(`viewer.${value}`) }))}
            onChange={onFeedChange}
          />
        </nav>
        {current ? (
          <div ref={observe} className="clips-reel">
            <ClipStage
              key={current.id}
              {...stage}
              video={video}
              item={current}
              isShown={isVisible && isResting}
              muted={muted}
              onMutedChange={setMuted}
              onEvent={track}
            />
            <div className="clips-column">
              <RailButton icon="chevronUp" label={t('viewer.previous')} disabled={!before} onClick={() => step(-1)} />
              <RailButton
                icon="chevronDown"
                label={t('viewer.next')}
                disabled={!after && (isLoading || !onLoadMore)}
                onClick={() => step(1)}
              />
              {isPlayable && <ClipActionRail key={current.id} item={current} actions={actions} />}
            </div>
          </div>
        ) : (
          <NoClip
            feed={feed}
            onFeedChange={onFeedChange}
            isLoading={isLoading}
            hasFailed={hasFailed}
            onRetry={onRetry}
            recordingCount={recordingCount}
            onRecordings={onRecordings}
          />
        )}
        <p className="ui-heard" role="status">
          {current && `${current.title}, ${current.creatorName}`}
        </p>
      </Page>
      {aside || (next.length > 0 && <UpNext clips={next} onChoose={onChoose} />)}
    </>
  );
}

type NoClipProps = Pick<
  ClipsViewerProps,
  'feed' | 'onFeedChange' | 'isLoading' | 'hasFailed' | 'onRetry' | 'recordingCount' | 'onRecordings'
>;

/** What stands in a clip's place while it is awaited, and where there is none. */
function NoClip({ feed, onFeedChange, isLoading, hasFailed, onRetry, recordingCount, onRecordings }: NoClipProps) {
  const { t } = clipScreensText.useTexts();
  if (isLoading) {
    return (
      <div className="clips-reel">
        <div className="clips-frame" data-state="awaited" />
      </div>
    );
  }
  if (hasFailed) return <ErrorRetryCard onRetry={onRetry} />;
  if (recordingCount > 0) {
    return (
      <EmptyRoom
        scene="shelf"
        title={t('viewer.emptyTitle')}
        text={t('viewer.emptyRecordings', { count: recordingCount })}
        verb={t('viewer.emptyShowRecordings')}
        onAct={onRecordings}
      />
    );
  }
  return (
    <EmptyRoom
      scene="shelf"
      title={t('viewer.emptyTitle')}
      text={t('viewer.emptyText')}
      verb={feed === 'for-you' ? undefined : t('viewer.emptyAction')}
      onAct={() => onFeedChange('for-you')}
    />
  );
}
