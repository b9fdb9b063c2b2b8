/*
 * Looks an invitation up by its code and reduces it to what a message's card needs; every failed
 * lookup becomes `null`, and an unknown community id is left out.
 */
import type { InvitedPlace } from '#chat/links/readInvitation.ts';
import { communityIconImageUrl } from '../rules/communityMark.ts';
import { findInvitation } from './dialogs/findInvitation.ts';

/** What the card of an invitation in a message shows. */
export async function readInvitedPlace(code: string): Promise<InvitedPlace | null> {
  const found = await findInvitation(code);
  if (!found.ok) return null;
  const { communityId, name, memberCount } = found.data;
  return { ...(communityId && { communityId }), name, memberCount, iconUrl: communityIconImageUrl(found.data) ?? null };
}
