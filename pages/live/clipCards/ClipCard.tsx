/*
 * Draws one clip as a card: its maker, title, film area, source recording and a row of buttons.
 * The card stores no likes or counts. It reads them from `item` and sends each press out through a
 * callback, so a change shows once the parent hands in a new item. The ref from
 * `useClipVisibility` sits on the film area, and what it reports decides whether the video is
 * mounted and is also passed to the event tracker. A clip that isn't in a playable state gets a
 * notice instead of a card.
 */
import { writeShortNumber } from '#i18n/languages/writeShortNumber.ts';
import { useStillness } from '#shell/device/useStillness.ts';
import { Button } from '#ui/controls/Button.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { ClipCreator } from '../clips/ClipCreator.tsx';
import { ClipStateNotice } from '../clips/ClipNotices.tsx';
import { ClipVideo } from '../clips/ClipVideo.tsx';
import { useClipEventTracker } from '../clips/clipEvents.ts';
import { isPlayableClipState, safeThumbnailUrl } from '../clips/clipMedia.ts';
import type { ClipEventKind, ClipItem } from '../clips/clipRecords.ts';
import { clipsService } from '../clips/clipsService.ts';
import { ReplaySourceLink } from '../clips/ReplaySourceLink.tsx';
import { useClipVisibility } from '../clips/useClipVisibility.ts';
import { clipsText } from '../texts/clipsText.ts';
import './ClipCard.css';

interface ClipCardProps {
  item: ClipItem;
  onOpen: (clip: ClipItem) => void;
  onOpenReplay: (clip: ClipItem) => void;
  onCreator: (clip: ClipItem) => void;
  onEvent: (clip: ClipItem, kind: ClipEventKind) => void;
  actions: Readonly<Record<'onLike' | 'onComments' | 'onShare' | 'onSave', (clip: ClipItem) => void>>;
}

/** A clip among other things: it begins to play, silently, while people see it. */
export function ClipCard({ item, onOpen, onOpenReplay, onCreator, onEvent, actions }: ClipCardProps) {
  const { t, locale } = clipsText.useTexts();
  // While this is true the video isn't mounted, however visible the card is; the picture stays in
  // its place.
  const isStill = useStillness();
  const [observe, isVisible] = useClipVisibility();
  const isPlayable = isPlayableClipState(item.state);
  // The hook has to run in every render, so a clip that can't be played is passed as undefined
  // rather than skipping the call.
  const track = useClipEventTracker(isPlayable ? item : undefined, isVisible, onEvent);
  // Has to stay below the hooks: the same card may turn playable in a later render, and React
  // needs the same hooks in the same order both times.
  if (!isPlayable) return <ClipStateNotice state={item.state} />;

  const { title, liked, likeCount, commentCount, saved } = item;
  // Can come out empty, and then no image element is drawn at all.
  const picture = safeThumbnailUrl(item.thumbnailUrl);
  // Null and 0 both become null: the button then shows its icon without a number, and
  // `filter(Boolean)` leaves only the word in its label. With 12 likes, the written number follows
  // that word after a comma.
  const write = (count: number | null) => (count ? writeShortNumber(count, locale) : null);
  return (
    <article className="clips-card" data-upright={item.orientation === '9:16'}>
      <ClipCreator item={item} onCreator={onCreator} />
      <h3>{title}</h3>
      <div ref={observe} className="clips-card-film">
        {picture && <PageImage src={picture} alt="" loading="lazy" />}
        {isVisible && !isStill && (
          <ClipVideo
            key={item.id}
            item={item}
            resolvePlayback={clipsService.playback}
            canPlay={({ id }, signal) => clipsService.canPlay(id, 'clip', signal)}
            onEvent={track}
            autoPlay
            muted
            visible
          />
        )}
        <button type="button" aria-label={t('card.open', item)} onClick={() => onOpen(item)} />
        <span>{t('card.badge')}</span>
        <time>{writeDuration(item.durationMs / 1000)}</time>
      </div>
      <ReplaySourceLink item={item} onOpenReplay={onOpenReplay} />
      <footer>
        <Button
          kind="quiet"
          size="s"
          icon="heart"
          aria-pressed={liked}
          aria-label={[t('card.like'), write(likeCount)].filter(Boolean).join(', ')}
          onClick={() => actions.onLike(item)}
        >
          {write(likeCount)}
        </Button>
        <Button
          kind="quiet"
          size="s"
          icon="chat"
          aria-label={[t('card.comments'), write(commentCount)].filter(Boolean).join(', ')}
          onClick={() => actions.onComments(item)}
        >
          {write(commentCount)}
        </Button>
        <Button kind="quiet" size="s" icon="share" onClick={() => actions.onShare(item)}>
          {t('card.share')}
        </Button>
        <Button
          kind="quiet"
          size="s"
          icon="bookmark"
          aria-pressed={saved}
          aria-label={t('card.save')}
          onClick={() => actions.onSave(item)}
        />
      </footer>
    </article>
  );
}
