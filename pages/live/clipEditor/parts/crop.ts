import type { ClipCrop } from '../../clips/clipRecords.ts';
import { clamp } from './trim.ts';

const standing = 9 / 16;

/** What a standing clip shows of a picture with these proportions; at 0 its left or upper end, at 1 the other. */
export function computeVerticalCrop(aspect: number, position: number): ClipCrop {
  const width = Math.min(1, standing / aspect);
  const height = Math.min(1, aspect / standing);
  return { x: (1 - width) * position, y: (1 - height) * position, width, height };
}

/** Where a pointer points, as the position whose crop has its middle there. */
export function cropPositionAt(
  { width, height }: ClipCrop,
  frame: Pick<DOMRect, 'left' | 'top' | 'width' | 'height'>,
  pointer: { readonly clientX: number; readonly clientY: number },
): number {
  if (width < 1 && frame.width) return ((pointer.clientX - frame.left) / frame.width - width / 2) / (1 - width);
  if (height < 1 && frame.height) return ((pointer.clientY - frame.top) / frame.height - height / 2) / (1 - height);
  return 0.5;
}

/** Undefined for keys that don't move the crop. */
export function keyedCrop(position: number, key: string, isShifted: boolean): number | undefined {
  const step = isShifted ? 0.1 : 0.02;
  if (key === 'Home') return 0;
  if (key === 'End') return 1;
  if (key === 'ArrowLeft' || key === 'ArrowUp') return clamp(position - step, 0, 1);
  if (key === 'ArrowRight' || key === 'ArrowDown') return clamp(position + step, 0, 1);
  return undefined;
}
