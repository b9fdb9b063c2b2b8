import { useEffect, useEffectEvent } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import type { PublicAddressResolution } from '../addresses/publicAddress.ts';
import { readProjection } from '../addresses/readProjection.ts';
import { communityStore } from '../joined/communityStore.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { communityMembershipService } from './communityMembershipService.ts';
import { joinCommunity, requestAccess } from './membershipActions.ts';
import { RequestOnItsWay } from './RequestOnItsWay.tsx';
import { useBarrier } from './useBarrier.ts';
import { useIsNewestEntrance } from './useIsNewestEntrance.ts';
import './PublicAddressLanding.css';

/** Greets people at the address of a community that they aren't in, or of one of its events. */
export function PublicAddressLanding({ target, onClose }: DialogProps & { target: PublicAddressResolution }) {
  const { t } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const shell = useShell();
  const isNewest = useIsNewestEntrance();
  const leave = useEffectEvent(() => {
    const community = shell.use(communityStore).find(target.communityId);
    const isIn = community !== undefined && getCommunityAccess(shell.userId, community).isMember;
    if (isIn || isNewest) onClose();
  });
  // Whoever has joined, or goes elsewhere, needs no greeting any more. Unseen, only joining answers it.
  useEffect(() => shell.navigation.subscribe(() => leave()), [shell]);
  const { access, isByRequest, name, iconUrl, memberCount, description, communityName } = readProjection(
    target.projection,
  );
  const isPublic = access === 'public';
  const door = { isVisitor: true, isByRequest: isByRequest || !isPublic };
  const barrier = useBarrier(target.communityId, door);
  const isWaiting = barrier === 'requestPending';

  async function enter() {
    const { communityId } = target;
    const isAsked = !isPublic || (isByRequest && !barrier && (await hasNoRules(communityId)));
    const outcome = await (isAsked ? requestAccess(shell, communityId, name) : joinCommunity(shell, communityId));
    if (outcome === true || outcome === 'entered') onClose();
  }
  const actions = isWaiting ? (
    <Button onClick={onClose}>{t('action.close')}</Button>
  ) : (
    <>
      <Button onClick={onClose}>{t('handleUi.later')}</Button>
      <Button kind={isPublic ? 'primary' : 'soft'} onClick={enter}>
        {barrier
          ? tCommunity(`discovery.${barrier}`)
          : t(isPublic && !isByRequest ? 'address.join' : 'address.request')}
      </Button>
    </>
  );
  return (
    <Dialog open={isNewest} size="s" title={name} onClose={onClose} actions={actions}>
      <div className="communities-landing" data-public-address-landing={access}>
        <span data-visibility={access}>
          <PlaceMark community={{ id: target.communityId, name, avatarUrl: iconUrl }} size={56} />
        </span>
        <div>
          <p>
            {isPublic && memberCount !== undefined
              ? t('address.publicMeta', { members: memberCount })
              : t(access === 'invite' ? 'address.inviteMeta' : 'address.privateMeta')}
          </p>
          {isPublic && description && <p>{description}</p>}
          {communityName && <p>{communityName}</p>}
        </div>
      </div>
      {isWaiting && <RequestOnItsWay />}
    </Dialog>
  );
}

/** Then there is nothing more to read before people ask. */
async function hasNoRules(communityId: string): Promise<boolean> {
  const entrance = await communityMembershipService.readEntrance(communityId);
  return entrance.ok && entrance.data.rulesVersion === null;
}
