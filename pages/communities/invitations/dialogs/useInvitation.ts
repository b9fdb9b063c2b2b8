import { useMemo, useState } from 'react';
import { onceTyped } from '#core/loading/onceTyped.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { findMeetingLink, readWayIn } from '../inviteLink.ts';
import { findInvitation } from './findInvitation.ts';

/** Shorter than any code. */
const shortest = 8;
const typingPause = 250;

/** Looks up what somebody was sent, also while they type. What was found for an earlier text doesn't count. */
export function useInvitation(firstText: string) {
  const [text, setText] = useState(firstText);
  const way = useMemo(() => readWayIn(text) ?? findMeetingLink(text)?.place, [text]);
  const place = way && way.type !== 'invite' ? way : undefined;
  const isLong = !place && text.trim().length >= shortest;
  const look = onceTyped(() => findInvitation(text), text === firstText ? 0 : typingPause);
  const found = useLoaded(isLong ? text : undefined, look);
  return { text, place, found, isLooking: isLong && found.state === 'waiting', write: setText };
}
