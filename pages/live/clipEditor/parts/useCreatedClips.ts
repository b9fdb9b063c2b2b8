import { useEffect, useState } from 'react';
import { isBeingMade } from '../../clips/clipMedia.ts';
import { clipsService } from '../../clips/clipsService.ts';

export interface CreatedClip {
  readonly id: string;
  readonly title: string;
  readonly state: string;
}

const pause = 5000;
const patience = 12;

/** The clips that were just cut. What becomes of them is asked for a minute after the last change. */
export function useCreatedClips() {
  const [clips, setClips] = useState<readonly CreatedClip[]>([]);
  const awaited = clips
    .filter(({ state }) => isBeingMade(state))
    .map(({ id }) => id)
    .join(' ');

  useEffect(() => {
    if (!awaited) return;
    const watching = new AbortController();
    let rounds = 0;
    async function look() {
      rounds += 1;
      if (rounds === patience) clearInterval(timer);
      const answers = await Promise.all(awaited.split(' ').map(id => clipsService.item(id, watching.signal)));
      if (watching.signal.aborted) return;
      const found = new Map(
        answers.flatMap(answer => (answer.ok && answer.data ? [[answer.data.id, answer.data]] : [])),
      );
      setClips(last => last.map(clip => ({ ...clip, state: found.get(clip.id)?.state ?? clip.state })));
    }
    const timer = setInterval(() => void look(), pause);
    return () => {
      clearInterval(timer);
      watching.abort();
    };
  }, [awaited]);

  return {
    clips,
    add: (id: string, title: string) => setClips(last => [...last, { id, title, state: 'QUEUED' }]),
  };
}
