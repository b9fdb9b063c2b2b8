/*
 * Draws a running ad over a stream and reports what becomes of its film. A ticking copy of
 * `performance.now()` drives the clock, the wait before skipping and the progress bar, all
 * measured from `startedAtMs`; the film is set to that time once, when its metadata are there. The
 * component doesn't remove the ad by itself: it calls `onPlaying`, `onEnd` and `onError`, and its
 * owner decides.
 */
import { type SyntheticEvent, useEffect, useState } from 'react';
import { writeUnit } from '#i18n/languages/writeUnit.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { PageVideo } from '#ui/media/PageMedia.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { liveNowText } from '../texts/liveNowText.ts';
import { computeInStreamSkip } from './inStreamSkip.ts';
import type { ShownAdBreak } from './viewerAds.ts';
import './InStreamAdOverlay.css';

interface InStreamAdOverlayProps {
  ad: ShownAdBreak;
  onPlaying: () => void;
  onEnd: (kind: 'COMPLETE' | 'SKIP') => void;
  onError: () => void;
}

/** Beside the start page, wherever the address in sight leads. */
const bundle = import.meta.url;
/**
 * In milliseconds. Well below a second, so that the countdown and the button change soon after
 * their moment.
 */
const step = 200;

/** An ad over the picture of a stream. It takes neither the focus nor the chat, and ends when its viewer wants it to. */
export function InStreamAdOverlay({ ad, onPlaying, onEnd, onError }: InStreamAdOverlayProps) {
  const { t, locale } = useTranslation('monetization');
  const { t: tLiveNow } = liveNowText.useTexts();
  const [nowMs, setNow] = useState(() => performance.now());
  useEffect(() => {
    const clock = setInterval(() => setNow(performance.now()), step);
    return () => clearInterval(clock);
  }, []);

  // Computed anew at each tick, so the button opens without a timer of its own.
  const { enabled, secondsRemaining } = computeInStreamSkip({ ...ad, nowMs });
  const total = Math.ceil(ad.durationMs / 1000);
  // Whole seconds that have passed, held between 0 and `total`: 16.4 seconds into an ad of 15
  // still read 15, and a start that lies slightly ahead reads 0.
  const elapsed = Math.min(total, Math.max(0, Math.floor((nowMs - ad.startedAtMs) / 1000)));
  const inWords = (value: number) => writeUnit(value, 'second', locale, 'long');

  /** Whoever comes later sees the same moment as everybody else. */
  function catchUp({ currentTarget: film }: SyntheticEvent<HTMLVideoElement>) {
    const since = (performance.now() - ad.startedAtMs) / 1000;
    // Whoever joins 6 seconds late starts at second 6. Without a finite length there is nothing to
    // bound the jump, so the film stays where it is.
    if (Number.isFinite(film.duration)) film.currentTime = Math.min(film.duration, Math.max(0, since));
  }
  // An ad whose time is over is hidden but stays mounted, so that its film can still report its
  // end.
  return (
    <section
      className="live-ad"
      data-in-stream-ad="overlay"
      hidden={ad.isOver}
      aria-label={`${t('ads.sponsored')} · ${ad.advertiserName}`}
    >
      <PageVideo
        src={new URL(`..${ad.mediaUrl}`, bundle).href}
        muted
        autoPlay
        playsInline
        onLoadedMetadata={catchUp}
        onPlaying={onPlaying}
        onEnded={() => onEnd('COMPLETE')}
        onError={onError}
      />
      <p className="live-ad-marks">
        <span className="live-plate" data-live>
          {tLiveNow('card.live')}
        </span>
        <span className="live-plate">
          {t('ads.sponsored')} · {ad.advertiserName}
        </span>
      </p>
      <div className="live-ad-foot">
        <span className="live-plate" role="timer" aria-live="off">
          <Heard instead={t('ads.inStream.clock', { time: writeDuration(elapsed), total: writeDuration(total) })}>
            {t('ads.inStream.clock', { time: inWords(elapsed), total: inWords(total) })}
          </Heard>
        </span>
        <Button disabled={!enabled} onClick={() => onEnd('SKIP')}>
          {enabled ? t('ads.inStream.skip') : t('ads.inStream.skipWait', { seconds: secondsRemaining })}
        </Button>
      </div>
      <progress value={Math.min(nowMs - ad.startedAtMs, ad.durationMs)} max={ad.durationMs} aria-hidden="true" />
    </section>
  );
}
