import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ClipEventKind, ClipItem } from './clipRecords.ts';
import { clipsService } from './clipsService.ts';

/** Tells the backend what people do with clips, for as long as a screen is there. Nobody waits for the answer. */
export function useClipEventSender(): (clip: ClipItem, kind: ClipEventKind) => void {
  const [viewingKey] = useState(() => crypto.randomUUID());
  return useCallback(({ id }, kind) => void clipsService.event(id, kind, viewingKey), [viewingKey]);
}

/** Passes each kind on once for a clip, and only while people see it. That they do is the first. */
export function useClipEventTracker(
  clip: ClipItem | undefined,
  isVisible: boolean,
  onEvent: ((clip: ClipItem, kind: ClipEventKind) => void) | undefined,
): (kind: ClipEventKind) => void {
  const told = useRef({ id: '', kinds: new Set<ClipEventKind>() });
  const track = (kind: ClipEventKind) => {
    if (!clip || !isVisible || !onEvent) return;
    if (told.current.id !== clip.id) told.current = { id: clip.id, kinds: new Set() };
    if (told.current.kinds.has(kind)) return;
    told.current.kinds.add(kind);
    onEvent(clip, kind);
  };
  const tellSeen = useEffectEvent(() => track('IMPRESSION'));
  // biome-ignore lint/correctness/useExhaustiveDependencies: each clip is seen anew
  useEffect(() => {
    if (isVisible) tellSeen();
  }, [isVisible, clip?.id]);
  return track;
}
