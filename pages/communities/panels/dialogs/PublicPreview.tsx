import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { countMembers } from '../../members/countMembers.ts';
import { CommunityOffers } from '../../membership/CommunityOffers.tsx';
import { EntranceCard } from '../../membership/EntranceCard.tsx';
import { useBarrier } from '../../membership/useBarrier.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../../rules/communityAccess.ts';
import { resolveCommunityLanding } from '../../rules/communityLanding.ts';
import { PanelLink } from './PanelLink.tsx';

interface PublicPreviewProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  onClose(): void;
  onOpenRules(): void;
  onOpenGuidelines(): void;
  onOpenJoin: (() => void) | undefined;
  onOpenJoinWithInvite: (() => void) | undefined;
  onReport: (() => void) | undefined;
}

/** Tells somebody who only looks around what they find in a community. */
export function PublicPreview(props: PublicPreviewProps) {
  const { community, access, onClose, onOpenRules, onOpenGuidelines, onOpenJoin, onOpenJoinWithInvite, onReport } =
    props;
  const { kind } = community;
  const { t } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const { channelId, landingLabel } = resolveCommunityLanding(community);
  const barrier = useBarrier(community.id, access);
  return (
    <Dialog
      open
      kicker={t('community.publicPreview')}
      title={community.name}
      description={tCommunity(`sidebar.visitor.${kind}`)}
      onClose={onClose}
      actions={
        <>
          {onOpenJoinWithInvite && <Button onClick={onOpenJoinWithInvite}>{t('onboarding.joinInvite')}</Button>}
          {onOpenJoin && (
            <Button kind="primary" onClick={onOpenJoin}>
              {barrier
                ? tCommunity(`discovery.${barrier}`)
                : t(access.isByRequest ? 'address.request' : 'address.join')}
            </Button>
          )}
        </>
      }
    >
      <EntranceCard entrance={{ ...community, memberCount: countMembers(community) }} />
      <CommunityOffers kind={kind} destination={channelId ? landingLabel : undefined} />
      <PanelLink icon="list" onClick={onOpenRules}>
        {t('communitySettings.rules')}
      </PanelLink>
      <PanelLink icon="document" onClick={onOpenGuidelines}>
        {t('communityAdmin.guidelines')}
      </PanelLink>
      {onReport && (
        <PanelLink icon="flag" onClick={onReport}>
          {t('action.report')}
        </PanelLink>
      )}
    </Dialog>
  );
}
