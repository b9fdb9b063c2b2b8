import { type DragEvent, useState } from 'react';
import { keysOf } from '#core/values/keysOf.ts';
import './dragging.css';

type Side = 'before' | 'after';

/** Nothing else that people drag is taken for one of these. */
const typeOf = (kind: string) => `application/x-${kind}`;

/** Spread on what stands for something that may be dragged elsewhere. */
export const dragOf = (kind: string, id: string, onHold?: (isHeld: boolean) => void) => ({
  draggable: true,
  onDragStart({ dataTransfer }: DragEvent) {
    dataTransfer.setData(typeOf(kind), id);
    dataTransfer.effectAllowed = 'move';
    onHold?.(true);
  },
  onDragEnd: () => onHold?.(false),
});

/**
 * Spread on what others are dropped at. While one is over it, a line shows on which side it will land: the nearer one,
 * unless `lands` says otherwise. `onto` tints the whole in place of the line.
 */
export function useDrop(drops: Readonly<Record<string, (id: string, side: Side) => void>>, lands?: Side | 'onto') {
  const [side, setSide] = useState<Side>();
  const findKind = ({ dataTransfer }: DragEvent) =>
    keysOf(drops).find(kind => dataTransfer.types.includes(typeOf(kind)));
  function findSide({ clientY, currentTarget }: DragEvent): Side {
    const { top, height } = currentTarget.getBoundingClientRect();
    return clientY < top + height / 2 ? 'before' : 'after';
  }
  function accept(event: DragEvent) {
    if (!findKind(event)) return;
    event.preventDefault();
    setSide(findSide(event));
  }
  return {
    'data-drop': side && (lands ?? side),
    onDragEnter: accept,
    onDragOver: accept,
    onDragLeave({ currentTarget, relatedTarget }: DragEvent) {
      if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget))) setSide(undefined);
    },
    onDrop(event: DragEvent) {
      setSide(undefined);
      const kind = findKind(event);
      if (!kind) return;
      event.preventDefault();
      drops[kind]?.(event.dataTransfer.getData(typeOf(kind)), findSide(event));
    },
  };
}
