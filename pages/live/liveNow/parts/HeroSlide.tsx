import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { LiveTime } from '../../shares/LiveTime.tsx';
import { liveBroadcasterName, liveTitle } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { describeStream } from './describeStream.ts';
import type { SlidePosition } from './LiveNowHeroCarousel.tsx';
import { MovingPreview } from './MovingPreview.tsx';
import { type ShownShare, StreamCover } from './StreamCover.tsx';
import { StreamWarning } from './StreamWarning.tsx';
import { Viewers } from './Viewers.tsx';

interface HeroSlideProps {
  share: ShownShare;
  frame: string | undefined;
  rank: number;
  position: SlidePosition;
  /** Changes when the time of the slide begins anew. Undefined where none moves by itself. */
  progress: number | undefined;
  /** Whether the chosen one may show how it moves. */
  isMoving: boolean;
  onPassed(): void;
  onPick(): void;
}

export function HeroSlide({ share, frame, rank, position, progress, isMoving, onPassed, onPick }: HeroSlideProps) {
  const { t, locale } = liveNowText.useTexts();
  const name = liveBroadcasterName(share);
  const isChosen = position === 'center';
  return (
    <button
      type="button"
      className="live-now-slide"
      data-position={position}
      aria-roledescription={t('home.slideRole')}
      aria-label={isChosen ? undefined : liveTitle(share, t)}
      aria-hidden={position === 'hidden'}
      tabIndex={isChosen ? 0 : -1}
      onClick={onPick}
    >
      <StreamCover share={share} frame={frame} />
      {isChosen && isMoving && share.previewUrl && <MovingPreview url={share.previewUrl} />}
      <span className="live-now-marks">
        <span className="live-now-plate" data-live>
          {t('card.live')}
        </span>
        <span className="live-now-plate">
          <Viewers share={share} />
        </span>
        <StreamWarning share={share} />
      </span>
      {isChosen && (
        <>
          <span className="live-now-says">
            <b>{rank}</b>
            <MemberAvatar
              userId={share.broadcasterUserId}
              avatarUrl={share.broadcasterAvatarUrl}
              displayName={name}
              size={38}
              imageAlt=""
            />
            <span>
              <strong>{liveTitle(share, t)}</strong>
              <small>
                {describeStream(share, { t, locale })} · <LiveTime share={share} />
              </small>
            </span>
          </span>
          {progress !== undefined && <i key={progress} className="live-now-run" onAnimationEnd={onPassed} />}
        </>
      )}
    </button>
  );
}
