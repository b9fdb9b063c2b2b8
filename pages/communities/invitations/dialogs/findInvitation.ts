import type { ServiceResult } from '#core/values/serviceResult.ts';
import { communityMembershipService } from '../../membership/communityMembershipService.ts';
import type { InviteAcceptResult, InvitePreview } from '../communityInvite.ts';
import { communityInviteService } from '../communityInviteService.ts';
import { secretCommunityService } from '../secretCommunityService.ts';

export interface Invitation extends InvitePreview {
  readonly icon: string;
  readonly bannerUrl?: string | undefined;
  /** Accepts everything that was shown, in this person's name. */
  accept(userId: string): Promise<ServiceResult<InviteAcceptResult>>;
}

/** Takes a code or a link. What no community knows may still invite the person into a secret one. */
export async function findInvitation(text: string): Promise<ServiceResult<Invitation>> {
  let service: typeof communityInviteService | typeof secretCommunityService = communityInviteService;
  let preview = await service.previewInvite(text);
  if (!preview.ok && preview.error.code === 'INVITE_INVALID') {
    service = secretCommunityService;
    preview = await service.previewInvite(text);
  }
  if (!preview.ok) return preview;
  const shown = preview.data;
  const accept = (userId: string) => service.acceptInvite(text, shown, userId);
  return { ok: true, data: { ...shown, ...(await readPictures(shown)), accept } };
}

/** They aren't part of an invitation, but everybody sees those of a public community. */
async function readPictures({ communityId, visibility }: InvitePreview) {
  const isPublic = visibility === 'public' && communityId !== undefined;
  const entrance = isPublic ? await communityMembershipService.readEntrance(communityId) : undefined;
  return entrance?.ok ? { icon: entrance.data.icon, bannerUrl: entrance.data.bannerUrl } : { icon: '' };
}
