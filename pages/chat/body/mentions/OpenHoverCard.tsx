import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { addLayer } from '#ui/surroundings/layerStack.ts';
import type { ProfilePreview } from '../../links/linkPreview.ts';
import { linkPreviewClient } from '../../links/linkPreviewClient.ts';
import type { HoverCardMachine } from '../../text/hoverCardMachine.ts';
import { ProfileShareCard } from '../cards/ProfileShareCard.tsx';
import { type CardPosition, placeHoverCard } from './placeHoverCard.ts';
import './OpenHoverCard.css';

interface OpenHoverCardProps {
  id: string;
  userId: string;
  handle: string;
  chip: RefObject<HTMLElement | null>;
  card: RefObject<HTMLDivElement | null>;
  machine: HoverCardMachine;
  /** Escape: the focus has to leave the card before it is gone. */
  onDismiss(): void;
}

const stop = (event: { stopPropagation(): void }) => event.stopPropagation();

/** Shows once it knows the person, so that it never changes under the pointer. */
export function OpenHoverCard({ id, userId, handle, chip, card, machine, onDismiss }: OpenHoverCardProps) {
  const preview = useProfile(userId, handle, machine.escape);
  const position = usePosition(chip);
  const dismiss = useEffectEvent(onDismiss);
  useEffect(() => addLayer(() => dismiss()), []);
  if (!preview || !position) return null;
  const { top, left, above } = position;
  return createPortal(
    // biome-ignore lint/a11y/useKeyWithClickEvents: it only keeps presses from what the mention stands in
    <div
      ref={card}
      id={id}
      className="chat-hover-card"
      role="dialog"
      aria-label={preview.displayName}
      data-user-id={userId}
      data-above={above}
      style={{ top, left }}
      onPointerEnter={machine.pointerEnterCard}
      onPointerLeave={machine.pointerLeaveCard}
      onClick={stop}
      onContextMenu={stop}
    >
      <ProfileShareCard preview={preview} onNavigate={machine.escape} />
    </div>,
    document.body,
  );
}

/** Gives up when the person can't be shown. */
function useProfile(userId: string, handle: string, onFailure: () => void): ProfilePreview | undefined {
  const [preview, setPreview] = useState(() => linkPreviewClient.cachedProfilePreview(userId));
  const fail = useEffectEvent(onFailure);
  const isKnown = preview !== undefined;
  useEffect(() => {
    if (isKnown) return undefined;
    let isOver = false;
    void linkPreviewClient.loadLinkPreview(buildPublicUrl({ kind: 'profile', handle })).then(found => {
      if (isOver) return;
      if (found.classification === 'PROFILE' && found.userId === userId) setPreview(found);
      else fail();
    });
    return () => {
      isOver = true;
    };
  }, [userId, handle, isKnown]);
  return preview;
}

function usePosition(chip: RefObject<HTMLElement | null>): CardPosition | undefined {
  const [position, setPosition] = useState<CardPosition>();
  useLayoutEffect(() => {
    const ending = new AbortController();
    const place = () => chip.current && setPosition(placeHoverCard(chip.current.getBoundingClientRect(), window));
    place();
    addEventListener('scroll', place, { capture: true, passive: true, signal: ending.signal });
    addEventListener('resize', place, { signal: ending.signal });
    return () => ending.abort();
  }, [chip]);
  return position;
}
