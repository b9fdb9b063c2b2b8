import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { isPlayableClipState } from '../../clips/clipMedia.ts';
import type { ClipItem } from '../../clips/clipRecords.ts';
import { clipsService, createAbsentClip } from '../../clips/clipsService.ts';

/** Who hurries past a clip neither loads its film nor leaves a trace of it in their way back. */
const pause = 300;
const lookPause = 15_000;

interface Viewed {
  feed: readonly ClipItem[];
  selectedId: string;
  onSelect: (clipId: string) => void;
  /** Leaves out what the person doesn't want to see, and adds what they have done since. */
  prepare: (clips: readonly ClipItem[]) => readonly ClipItem[];
}

/**
 * Which clip is on the stage, and which lie before and after it. One that a link leads to stands first, unless the feed
 * has it anyway. Until it has been read there is no clip at all: the feed's first one would begin in its place.
 */
export function useViewedClips({ feed, selectedId, onSelect, prepare }: Viewed) {
  const wantedId = isUuid(selectedId) ? selectedId : undefined;
  const [linkedId, setLinkedId] = useState(wantedId);
  const [currentId, setCurrentId] = useState(wantedId);
  const [restingId, setRestingId] = useState<string>();
  const [arrivals, setArrivals] = useState(0);
  const toldId = useRef(selectedId);

  // The window answers a little late with the clip that it was told: only another one is a link.
  const arrive = useEffectEvent(() => {
    if (selectedId === toldId.current) return;
    toldId.current = selectedId;
    setLinkedId(wantedId);
    setCurrentId(wantedId);
    setArrivals(count => count + 1);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads which one it is itself
  useEffect(() => arrive(), [selectedId]);
  function tellWindow(clipId: string) {
    if (clipId === selectedId) return;
    toldId.current = clipId;
    onSelect(clipId);
  }

  const isInFeed = feed.some(({ id }) => id === linkedId);
  const link = useLoaded(isInFeed ? undefined : linkedId, signal => clipsService.item(linkedId!, signal));
  const isAwaited = linkedId !== undefined && !isInFeed && link.state === 'waiting';
  const linked =
    linkedId === undefined || isInFeed || isAwaited
      ? []
      : [(link.state === 'there' && link.data) || createAbsentClip(linkedId, 'UNAVAILABLE')];
  const [found, setFound] = useState<ClipItem>();
  const isGone = found !== undefined && !isPlayableClipState(found.state);
  const clips = prepare([...linked, ...feed].map(clip => (isGone && clip.id === found.id ? found : clip)));
  const current =
    isAwaited && currentId === linkedId ? undefined : (clips.find(({ id }) => id === currentId) ?? clips[0]);

  const tell = useEffectEvent((clipId: string) => {
    setRestingId(clipId);
    if (clipId === currentId) tellWindow(clipId);
  });
  const shownId = current?.id;
  useEffect(() => {
    if (shownId === undefined) return;
    const timer = setTimeout(() => tell(shownId), pause);
    return () => clearTimeout(timer);
  }, [shownId]);

  // Nobody tells of a clip that is deleted, or closed to the person: its picture and what is said of it would stay.
  useEffect(() => {
    if (restingId === undefined) return;
    const watching = new AbortController();
    async function look(id: string) {
      const clip = await clipsService.item(id, watching.signal);
      if (clip.ok) setFound(clip.data ?? createAbsentClip(id, 'UNAVAILABLE'));
    }
    void look(restingId);
    const stopLooking = lookRegularly(() => look(restingId), lookPause);
    return () => {
      stopLooking();
      watching.abort();
    };
  }, [restingId]);

  return {
    clips,
    current,
    isAwaited,
    /** Whether the person stays with the clip. */
    isResting: shownId !== undefined && restingId === shownId,
    /** Rises when a link, or the entry of the page, has led here. */
    arrivals,
    choose: setCurrentId,
    beginAnew() {
      setLinkedId(undefined);
      setCurrentId(undefined);
      tellWindow('');
    },
  };
}
