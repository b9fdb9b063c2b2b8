import { type DragEvent, useState } from 'react';
import './useChannelDrop.css';

/** Nothing else that people drag is taken for a channel. */
const channelKind = 'application/x-channel';

/** Spread on what stands for a channel that may be dragged elsewhere. */
export const channelDrag = (channelId: string) => ({
  draggable: true,
  onDragStart({ dataTransfer }: DragEvent) {
    dataTransfer.setData(channelKind, channelId);
    dataTransfer.effectAllowed = 'move';
  },
});

type Side = 'before' | 'after';

/** Spread on what others are dropped beside. While one is over it, `data-drop` says on which side. */
export function useChannelDrop(onDrop: (channelId: string, side: Side) => void) {
  const [side, setSide] = useState<Side>();
  function findSide({ clientY, currentTarget }: DragEvent): Side {
    const { top, height } = currentTarget.getBoundingClientRect();
    return clientY < top + height / 2 ? 'before' : 'after';
  }
  function accept(event: DragEvent) {
    if (!event.dataTransfer.types.includes(channelKind)) return;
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
      const channelId = event.dataTransfer.getData(channelKind);
      if (!channelId) return;
      event.preventDefault();
      onDrop(channelId, findSide(event));
    },
  };
}
