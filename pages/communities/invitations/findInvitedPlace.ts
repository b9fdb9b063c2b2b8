import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { publicAddressService } from '../addresses/publicAddressService.ts';
import { readProjection } from '../addresses/readProjection.ts';
import { findInvitation } from './dialogs/findInvitation.ts';
import { readWayIn } from './inviteLink.ts';

interface InvitedPlace {
  /** Unknown of a secret community until somebody is in. */
  readonly id?: string | undefined;
  readonly name: string;
  /** An image's address or a short text. */
  readonly icon?: string | undefined;
  readonly memberCount?: number | undefined;
}

/** Enough to recognise what stands behind whatever somebody was sent. */
export async function findInvitedPlace(text: string): Promise<ServiceResult<InvitedPlace>> {
  const way = readWayIn(text);
  if (way?.type !== 'publicAddress') {
    const found = await findInvitation(text);
    return found.ok ? { ok: true, data: { ...found.data, id: found.data.communityId } } : found;
  }
  const target = await publicAddressService.resolve(way);
  if (target.status !== 'found') return failure(target.status === 'unknown' ? 'INVITE_INVALID' : 'NETWORK');
  const { name, iconUrl: icon, memberCount } = readProjection(target.projection);
  return { ok: true, data: { id: target.communityId, name, icon, memberCount } };
}
