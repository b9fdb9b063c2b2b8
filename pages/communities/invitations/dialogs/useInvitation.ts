import { useEffect, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { findInvitation, type Invitation } from './findInvitation.ts';

/** Shorter than any code. */
const shortest = 8;
const typingPause = 250;

/** Looks up what somebody was sent, also while they type. What was found for an earlier text doesn't count. */
export function useInvitation(firstText: string) {
  const [asked, setAsked] = useState({ text: firstText, pause: 0 });
  const [answer, setAnswer] = useState<{ asked: typeof asked; result: ServiceResult<Invitation> }>();
  const isLong = asked.text.trim().length >= shortest;

  useEffect(() => {
    if (!isLong) return;
    let isOver = false;
    const timer = setTimeout(async () => {
      const result = await findInvitation(asked.text);
      if (!isOver) setAnswer({ asked, result });
    }, asked.pause);
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [asked, isLong]);

  const found = answer?.asked === asked ? answer.result : undefined;
  return {
    text: asked.text,
    found,
    isLooking: isLong && !found,
    write: (text: string) => setAsked({ text, pause: typingPause }),
    lookAgain: () => setAsked({ ...asked, pause: 0 }),
  };
}
