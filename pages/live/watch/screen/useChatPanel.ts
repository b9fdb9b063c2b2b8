import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { isAsideOverPage } from '#ui/layout/useAsideLayer.ts';
import { readWatchChatOpen, writeWatchChatOpen } from '../watchMemory.ts';

/** Where the chat would lie over the picture, it waits until somebody asks for it. */
export function useChatPanel() {
  const isOverPage = useStoreValue(isAsideOverPage);
  const [wasOverPage, setWasOverPage] = useState(isOverPage);
  const [isOpen, setOpen] = useState(() => !isOverPage && readWatchChatOpen());
  if (isOverPage !== wasOverPage) {
    setWasOverPage(isOverPage);
    setOpen(!isOverPage && readWatchChatOpen());
  }
  function toggle() {
    setOpen(!isOpen);
    if (!isOverPage) writeWatchChatOpen(!isOpen);
  }
  return { isOpen, toggle };
}

export type ChatPanel = ReturnType<typeof useChatPanel>;
