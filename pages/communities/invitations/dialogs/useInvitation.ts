import { useEffect, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { type CommunityEntrance, communityMembershipService } from '../../membership/communityMembershipService.ts';
import type { InvitePreview } from '../communityInvite.ts';
import { communityInviteService } from '../communityInviteService.ts';

/** Shorter than any code. */
const shortest = 8;
const typingPause = 250;

export type Invitation = InvitePreview & Pick<CommunityEntrance, 'icon' | 'bannerUrl'>;

/**
 * Looks up what somebody was sent, also while they type. What was found for another text doesn't count; `look` asks
 * again.
 */
export function useInvitation(firstText: string) {
  const [asked, setAsked] = useState({ text: firstText, pause: 0 });
  const [answer, setAnswer] = useState<{ asked: typeof asked; result: ServiceResult<Invitation> }>();

  useEffect(() => {
    if (asked.text.trim().length < shortest) return;
    let isOver = false;
    const timer = setTimeout(async () => {
      const result = await findInvitation(asked.text);
      if (!isOver) setAnswer({ asked, result });
    }, asked.pause);
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [asked]);

  const found = answer?.asked === asked ? answer.result : undefined;
  return {
    text: asked.text,
    found,
    isLooking: !found && asked.text.trim().length >= shortest,
    write: (text: string) => setAsked({ text, pause: typingPause }),
    look: () => setAsked({ ...asked, pause: 0 }),
  };
}

/** Pictures aren't part of an invitation. Everybody sees those of a public community. */
async function findInvitation(text: string): Promise<ServiceResult<Invitation>> {
  const preview = await communityInviteService.previewInvite(text);
  if (!preview.ok) return preview;
  const { communityId, visibility } = preview.data;
  const entrance = visibility === 'public' ? await communityMembershipService.readEntrance(communityId) : undefined;
  const { icon, bannerUrl } = entrance?.ok ? entrance.data : { icon: '', bannerUrl: undefined };
  return { ok: true, data: { ...preview.data, icon, bannerUrl } };
}
