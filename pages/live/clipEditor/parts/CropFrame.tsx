/*
 * Turns pointer and key input on the crop frame into a position from 0 to 1 and reports it. The
 * frame is drawn from the `position` passed in, so it moves only when the parent takes the new
 * value over.
 */
import { type KeyboardEvent, type PointerEvent, useRef } from 'react';
import { clipScreensText } from '../../texts/clipScreensText.ts';
import { computeVerticalCrop, cropPositionAt, keyedCrop } from './crop.ts';
import { clamp } from './trim.ts';

interface CropFrameProps {
  aspect: number;
  /** From 0 to 1: which part of the picture the clip shows. */
  position: number;
  disabled: boolean;
  onChange: (position: number) => void;
}

const percent = (part: number) => `${part * 100}%`;

/** Lies over the picture and lets through what an upright clip will show. */
export function CropFrame({ aspect, position, disabled, onChange }: CropFrameProps) {
  const { t } = clipScreensText.useTexts();
  const grip = useRef(0);
  const crop = computeVerticalCrop(aspect, position);
  // Measured against the parent, because the frame itself moves during a drag.
  const under = (event: PointerEvent<HTMLElement>) =>
    cropPositionAt(crop, event.currentTarget.parentElement!.getBoundingClientRect(), event);

  function take(event: PointerEvent<HTMLElement>) {
    if (disabled || event.button !== 0 || !event.isPrimary) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    // Remembers how far the pointer is from the position, so the frame doesn't jump when gripped.
    // At position 0.5 with the pointer at 0.3 this is 0.2; dragging to 0.6 gives 0.8, and to 0.9
    // gives 1.1, clamped to 1.
    grip.current = position - under(event);
  }
  function drag(event: PointerEvent<HTMLElement>) {
    // Capture marks a running drag and ends by itself when the pointer is released.
    if (event.currentTarget.hasPointerCapture(event.pointerId)) onChange(clamp(under(event) + grip.current, 0, 1));
  }
  function onKeyDown(event: KeyboardEvent) {
    const to = keyedCrop(position, event.key, event.shiftKey);
    // Compared with undefined because 0 is a valid position. Other keys keep their usual effect.
    if (to === undefined || disabled) return;
    event.preventDefault();
    onChange(to);
  }

  return (
    <div
      className="clips-crop"
      style={{ left: percent(crop.x), top: percent(crop.y), width: percent(crop.width), height: percent(crop.height) }}
      role="slider"
      tabIndex={disabled ? -1 : 0}
      aria-disabled={disabled}
      aria-label={t('editor.crop')}
      aria-orientation={crop.height < 1 ? 'vertical' : 'horizontal'}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(position * 100)}
      onPointerDown={take}
      onPointerMove={drag}
      onKeyDown={onKeyDown}
    />
  );
}
