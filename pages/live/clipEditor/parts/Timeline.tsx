import { type PointerEvent, useId, useRef } from 'react';
import { writeUnit } from '#i18n/languages/writeUnit.ts';
import { Slider } from '#ui/choices/Slider.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import type { TimeRange } from '../../clips/clipRecords.ts';
import { clipScreensText } from '../../texts/clipScreensText.ts';
import { Filmstrip } from './Filmstrip.tsx';
import { TrimHandle } from './TrimHandle.tsx';
import { moveHandle, moveWindow, overlaps, placeOf, seek, type Trim, timeAt, windowSpan } from './trim.ts';
import './Timeline.css';

interface TimelineProps {
  /** The recording itself, once it is there. */
  filmUrl: string | undefined;
  trim: Trim;
  excluded: readonly TimeRange[];
  disabled: boolean;
  /** The picture goes to the new playhead. */
  onChange: (trim: Trim) => void;
}

/** Up to three minutes of the recording, with the clip between its two ends. */
export function Timeline({ filmUrl, trim, excluded, disabled, onChange }: TimelineProps) {
  const { t, locale } = clipScreensText.useTexts();
  const track = useRef<HTMLDivElement>(null);
  const [selection, help] = [useId(), useId()];
  const { total, startMs, endMs, windowStart, playhead } = trim;
  const windowEnd = windowStart + windowSpan(trim);

  function timeUnder({ clientX }: PointerEvent): number {
    const { left, width } = track.current!.getBoundingClientRect();
    return timeAt(trim, (clientX - left) / width);
  }
  const placeBetween = (range: TimeRange) => ({
    left: `${placeOf(trim, range.startMs)}%`,
    right: `${100 - placeOf(trim, range.endMs)}%`,
  });
  const seconds = writeUnit(Math.round((endMs - startMs) / 100) / 10, 'second', locale, 'long');
  const shared = {
    trim,
    disabled,
    timeUnder,
    describedBy: `${selection} ${help}`,
    onMove: (handle: 'startMs' | 'endMs', to: number) => onChange(moveHandle(trim, handle, to)),
  };

  return (
    <fieldset className="clips-timeline" aria-label={t('editor.range')}>
      <div
        ref={track}
        className="clips-timeline-track"
        onPointerDown={event => event.button === 0 && onChange(seek(trim, timeUnder(event)))}
      >
        <div className="clips-timeline-strip" data-pictured={filmUrl !== undefined}>
          {filmUrl && <Filmstrip url={filmUrl} from={windowStart} span={windowSpan(trim)} />}
          <i data-part="clip" style={placeBetween(trim)} />
          {excluded
            .filter(range => overlaps({ startMs: windowStart, endMs: windowEnd }, [range]))
            .map(range => (
              <i key={range.startMs} data-part="excluded" style={placeBetween(range)} />
            ))}
        </div>
        <i data-part="playhead" style={{ left: `${placeOf(trim, playhead)}%` }} />
        <TrimHandle {...shared} handle="startMs" label={t('editor.start')} />
        <TrimHandle {...shared} handle="endMs" label={t('editor.end')} />
      </div>
      <div className="clips-timeline-times">
        <time>{writeDuration(windowStart / 1000)}</time>
        <strong id={selection}>
          {writeDuration(startMs / 1000)} – {writeDuration(endMs / 1000)} · {seconds}
        </strong>
        <time>{writeDuration(Math.min(windowEnd, total) / 1000)}</time>
      </div>
      {total > windowSpan(trim) && (
        <Slider
          aria-label={t('editor.sourcePosition')}
          value={windowStart}
          max={total - windowSpan(trim)}
          step={1000}
          disabled={disabled}
          onChange={to => onChange(moveWindow(trim, to))}
        />
      )}
      <p id={help}>{t('editor.keys')}</p>
    </fieldset>
  );
}
