import { type KeyboardEvent, useRef, useState } from 'react';
import { Heard } from '#ui/controls/Heard.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { scrollBehavior } from '#ui/layout/scrollBehavior.ts';
import { liveTitle } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { HeroSlide } from './HeroSlide.tsx';
import type { Frames, ShownShare } from './StreamCover.tsx';
import './LiveNowHeroCarousel.css';

interface LiveNowHeroCarouselProps {
  shares: readonly ShownShare[];
  frames: Frames;
  chosenId: string | null;
  onChoose(id: string): void;
  onWatch(share: ShownShare): void;
}

/** The most watched streams, one after another. They rest while somebody looks closer, or wants nothing to move. */
export function LiveNowHeroCarousel({ shares, frames, chosenId, onChoose, onWatch }: LiveNowHeroCarouselProps) {
  const { t } = liveNowText.useTexts();
  const next = useRef<HTMLButtonElement>(null);
  const [said, setSaid] = useState('');
  const [isStopped, setStopped] = useState(false);
  const [round, setRound] = useState(0);
  const isStill = scrollBehavior() === 'instant';
  const total = shares.length;
  const place = Math.max(
    0,
    shares.findIndex(({ id }) => id === chosenId),
  );
  if (!total) return null;

  function show(position: number) {
    const share = shares.at(position % total)!;
    onChoose(share.id);
    setRound(round + 1);
    return share;
  }
  function go(position: number) {
    const share = show(position);
    const where = t('home.slidePosition', { position: shares.indexOf(share) + 1, total });
    setSaid(`${where} · ${liveTitle(share, t)}`);
  }
  function step(event: KeyboardEvent) {
    const way = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    if (!way || total < 2 || event.altKey || event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    // The slide that has the focus is about to leave the middle.
    if ((event.target as Element).closest('.live-now-slide')) next.current?.focus();
    go(place + way);
  }
  return (
    <section
      className="live-now-hero"
      aria-label={t('home.carousel')}
      aria-roledescription={t('home.carouselRole')}
      data-paused={isStopped}
      onKeyDown={step}
    >
      <div className="live-now-band">
        {shares.map((share, index) => (
          <HeroSlide
            key={share.id}
            share={share}
            frame={frames.get(share.id)?.url}
            rank={index + 1}
            position={positionOf((index - place + total) % total, total)}
            progress={total > 1 && !isStill ? round : undefined}
            isMoving={!isStill && !isStopped}
            onPassed={() => show(place + 1)}
            onPick={() => (index === place ? onWatch(share) : go(index))}
          />
        ))}
        {total > 1 && (
          <>
            <IconButton icon="chevronLeft" label={t('home.previous')} onClick={() => go(place - 1)} />
            <IconButton ref={next} icon="chevronRight" label={t('home.next')} onClick={() => go(place + 1)} />
          </>
        )}
      </div>
      {total > 1 && (
        <fieldset className="live-now-pips" aria-label={t('home.chooseSlide')}>
          {shares.map(({ id }, index) => (
            <button
              key={id}
              type="button"
              aria-current={index === place}
              aria-label={t('home.slidePosition', { position: index + 1, total })}
              onClick={() => go(index)}
            />
          ))}
          {!isStill && (
            <IconButton
              icon={isStopped ? 'playTriangle' : 'pause'}
              size="s"
              filled
              label={t(isStopped ? 'home.resume' : 'home.pause')}
              onClick={() => setStopped(!isStopped)}
            />
          )}
        </fieldset>
      )}
      <div aria-live="polite">
        <Heard>{said}</Heard>
      </div>
    </section>
  );
}

export type SlidePosition = 'center' | 'left' | 'right' | 'hidden';

function positionOf(distance: number, total: number): SlidePosition {
  if (distance === 0) return 'center';
  if (distance === 1) return 'right';
  return distance === total - 1 ? 'left' : 'hidden';
}
