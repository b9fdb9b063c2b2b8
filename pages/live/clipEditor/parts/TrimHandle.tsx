import { type KeyboardEvent, type PointerEvent, useRef } from 'react';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { boundsOf, type Handle, isLongEnough, keyedTime, placeOf, type Trim } from './trim.ts';

interface TrimHandleProps {
  trim: Trim;
  handle: Handle;
  label: string;
  describedBy: string;
  disabled: boolean;
  /** The time of the recording that lies under a pointer. */
  timeUnder: (event: PointerEvent) => number;
  onMove: (handle: Handle, to: number) => void;
}

/** One end of the clip. */
export function TrimHandle({ trim, handle, label, describedBy, disabled, timeUnder, onMove }: TrimHandleProps) {
  // Taken hold of beside its middle, it must not jump there.
  const grip = useRef(0);
  const value = trim[handle];
  const [least, most] = boundsOf(trim, handle);
  const isResting = disabled || !isLongEnough(trim);

  function take(event: PointerEvent<HTMLElement>) {
    event.stopPropagation();
    if (isResting || event.button !== 0 || !event.isPrimary) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    grip.current = value - timeUnder(event);
  }
  function drag(event: PointerEvent<HTMLElement>) {
    if (event.currentTarget.hasPointerCapture(event.pointerId)) onMove(handle, timeUnder(event) + grip.current);
  }
  function onKeyDown(event: KeyboardEvent) {
    const to = keyedTime(trim, handle, event.key, event.shiftKey);
    if (to === undefined || isResting) return;
    event.preventDefault();
    onMove(handle, to);
  }

  return (
    <div
      className="clips-timeline-handle"
      data-handle={handle}
      style={{ left: `${placeOf(trim, value)}%` }}
      role="slider"
      tabIndex={isResting ? -1 : 0}
      aria-disabled={isResting}
      aria-label={label}
      aria-describedby={describedBy}
      aria-valuemin={least / 1000}
      aria-valuemax={most / 1000}
      aria-valuenow={value / 1000}
      aria-valuetext={writeDuration(value / 1000)}
      onPointerDown={take}
      onPointerMove={drag}
      onKeyDown={onKeyDown}
    />
  );
}
