import { type DragEvent, useState } from 'react';
import { keysOf } from '#core/values/keysOf.ts';
import './dragging.css';

/** Nothing else that people drag is taken for one of these. */
const kinds = { channel: 'application/x-channel', category: 'application/x-category' } as const;
type Kind = keyof typeof kinds;
type Side = 'before' | 'after';

/** Spread on what stands for something that may be dragged elsewhere. */
export const dragOf = (kind: Kind, id: string) => ({
  draggable: true,
  onDragStart({ dataTransfer }: DragEvent) {
    dataTransfer.setData(kinds[kind], id);
    dataTransfer.effectAllowed = 'move';
  },
});

/** Spread on what others are dropped at. While one is over it, `data-drop` says on which side. */
export function useDrop(drops: Partial<Record<Kind, (id: string, side: Side) => void>>) {
  const [side, setSide] = useState<Side>();
  const findKind = ({ dataTransfer }: DragEvent) =>
    keysOf(drops).find(kind => dataTransfer.types.includes(kinds[kind]));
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
    'data-drop': side,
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
      drops[kind]?.(event.dataTransfer.getData(kinds[kind]), findSide(event));
    },
  };
}
