import { useEffect, useEffectEvent, useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { ClipDiscussionPanel } from '../clips/ClipDiscussionPanel.tsx';
import { useClipEventSender } from '../clips/clipEvents.ts';
import { isPlayableClipState } from '../clips/clipMedia.ts';
import type { ClipItem } from '../clips/clipRecords.ts';
import { clipsService } from '../clips/clipsService.ts';
import { useClipLibrary } from '../clips/useClipLibrary.ts';
import { useClipReactions } from '../clips/useClipReactions.ts';
import { clipScreensText } from '../texts/clipScreensText.ts';
import { clipsText } from '../texts/clipsText.ts';
import { ClipsViewer } from './parts/ClipsViewer.tsx';
import type { ClipFeed } from './parts/clipFeeds.ts';
import { useViewedClips } from './parts/useViewedClips.ts';
import { shareClip } from './shareClip.ts';

interface ConnectedClipsViewerProps {
  /** Whoever looks: their own clips they can delete. */
  actorId: string;
  /** The clip that a link names. */
  selectedId?: string | undefined;
  /** Told which clip is shown; empty for none in particular. */
  onSelect: (clipId: string) => void;
  onReplay: (replayId: string, clip: ClipItem) => void;
  onLive: (liveSessionId: string) => void;
  onCreator: (clip: ClipItem) => void;
}

export function ConnectedClipsViewer({
  actorId,
  selectedId = '',
  onSelect,
  onReplay,
  onLive,
  onCreator,
}: ConnectedClipsViewerProps) {
  const { t } = clipScreensText.useTexts();
  const { t: words } = clipsText.useTexts();
  const shell = useShell();
  const [feed, setFeed] = useState<ClipFeed>('for-you');
  const library = useClipLibrary(feed);
  const send = useClipEventSender();
  const reactions = useClipReactions();
  /** Ids of deleted clips, and of people of whom the person wants to see less. */
  const [unwanted, setUnwanted] = useState<readonly string[]>([]);
  const [discussion, setDiscussion] = useState<{ clipId: string; isReport: boolean }>();
  const viewed = useViewedClips({
    feed: library.page.items,
    selectedId,
    onSelect,
    prepare: clips =>
      clips
        .filter(({ id, creatorId }) => !unwanted.includes(id) && !unwanted.includes(creatorId))
        .map(clip => ({ ...reactions.withChanges(clip), canRemove: clip.creatorId === actorId })),
  });
  const { clips, current, choose } = viewed;
  const isLoading = library.loading || viewed.isAwaited;
  // Whoever has just recorded something looks for it here.
  const isEmpty = !current && !isLoading && !library.error;
  const recordings = useLoaded(isEmpty ? actorId : undefined, signal => clipsService.replays(actorId, signal));

  function onChoose(clip: ClipItem) {
    if (current && current.id !== clip.id) send(current, 'SKIP_NEXT');
    setDiscussion(undefined);
    choose(clip.id);
  }
  function onFeedChange(next: ClipFeed) {
    setFeed(next);
    setDiscussion(undefined);
    viewed.beginAnew();
  }
  /** Takes clips away, and goes on from there instead of beginning anew. */
  function leaveOut(id: string) {
    const isLeft = (clip: ClipItem) => clip.id !== id && clip.creatorId !== id;
    const place = current ? clips.indexOf(current) : 0;
    const next = (clips.slice(place).find(isLeft) ?? clips.slice(0, place).findLast(isLeft))?.id;
    // Whoever has gone on by themselves meanwhile stays there.
    choose(shownId => (clips.some(clip => clip.id === shownId && isLeft(clip)) ? shownId : next));
    setUnwanted(last => [...last, id]);
  }
  async function showLess({ creatorId, creatorName }: ClipItem) {
    const answer = await clipsService.showLess(creatorId);
    if (!answer.ok) return pushFailure(answer.error);
    leaveOut(creatorId);
    pushToast(t('viewer.showsLess', { name: creatorName }), 'success');
  }
  async function remove({ id }: ClipItem) {
    const question = { title: t('viewer.removeTitle'), body: t('viewer.removeBody'), verb: t('viewer.remove') };
    if (!(await askToConfirm(shell, { ...question, tone: 'danger' }))) return;
    const answer = await clipsService.remove(id);
    if (answer.ok) leaveOut(id);
    else pushFailure(answer.error);
  }

  const { nextCursor } = library.page;
  const loadMore = useEffectEvent(() => library.refresh(nextCursor));
  const isNearEnd = clips.length - (current ? clips.indexOf(current) : 0) < 4;
  const isWorthAsking = isNearEnd && nextCursor !== null && !library.loading && !library.error;
  useEffect(() => {
    if (isWorthAsking) loadMore();
  }, [isWorthAsking]);

  const panel = current && isPlayableClipState(current.state) && discussion?.clipId === current.id && (
    <Aside
      className="clips-aside"
      label={words(discussion.isReport ? 'report.title' : 'card.comments')}
      onClose={() => setDiscussion(undefined)}
    >
      <ClipDiscussionPanel
        item={current}
        report={discussion.isReport}
        onComment={() => reactions.comment(current)}
        onClose={() => setDiscussion(undefined)}
      />
    </Aside>
  );
  return (
    <ClipsViewer
      clips={clips}
      current={current}
      isResting={viewed.isResting}
      arrivals={viewed.arrivals}
      feed={feed}
      onFeedChange={onFeedChange}
      onChoose={onChoose}
      isLoading={isLoading || (isEmpty && recordings.state === 'waiting')}
      hasFailed={library.error}
      onRetry={() => library.refresh()}
      recordingCount={recordings.state === 'there' ? recordings.data.length : 0}
      onRecordings={() => void openProfile(shell, actorId)}
      onLoadMore={nextCursor === null ? undefined : () => library.refresh(nextCursor)}
      actions={{
        onLike: reactions.like,
        onSave: reactions.save,
        onComments: ({ id }) => setDiscussion({ clipId: id, isReport: false }),
        onReport: ({ id }) => setDiscussion({ clipId: id, isReport: true }),
        onShare: ({ id }) => void shareClip(id, words('linkCopied')),
        onShowLess: clip => void showLess(clip),
        onRemove: clip => void remove(clip),
      }}
      onOpenReplay={clip => {
        if (!clip.replayId) return;
        send(clip, 'FULL_BROADCAST_CLICK');
        onReplay(clip.replayId, clip);
      }}
      onJoinLive={clip => {
        if (!clip.currentLiveSessionId) return;
        send(clip, 'CREATOR_LIVE_CLICK');
        onLive(clip.currentLiveSessionId);
      }}
      onCreator={onCreator}
      onPlaybackEvent={send}
      aside={panel}
    />
  );
}
