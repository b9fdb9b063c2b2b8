import { useEffect, useState } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type ChannelEmoji, channelEmojis } from '../channelEmojis.ts';

const pause = 30_000;

/** Which of them somebody may write can change at any time, and their pictures soon expire. */
export function useChannelEmojis(isWanted: boolean): readonly ChannelEmoji[] {
  const { list } = useShell().use(channelEmojis);
  const [emojis, setEmojis] = useState<readonly ChannelEmoji[]>([]);
  useEffect(() => {
    if (!isWanted) return;
    let isOpen = true;
    const load = async () => {
      const found = await list();
      if (isOpen) setEmojis(found);
    };
    void load();
    const timer = setInterval(load, pause);
    return () => {
      isOpen = false;
      clearInterval(timer);
    };
  }, [isWanted, list]);
  return emojis;
}
