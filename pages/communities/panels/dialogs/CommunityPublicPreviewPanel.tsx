import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { countMembers } from '../../members/countMembers.ts';
import { CommunityInfoCard } from '../../membership/CommunityInfoCard.tsx';
import { CommunityOffers } from '../../membership/CommunityOffers.tsx';
import { useBarrier } from '../../membership/useBarrier.ts';
import { useVisitorLine } from '../../membership/useVisitorLine.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { resolveCommunityLanding } from '../../rules/communityLanding.ts';
import type { CommunityAccess } from '../../rules/communityPermissions.ts';
import { PaperLinks, type PaperLinksProps } from './PaperLinks.tsx';

interface CommunityPublicPreviewPanelProps extends PaperLinksProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  onClose(): void;
  onOpenJoin: (() => void) | undefined;
  onOpenJoinWithInvite: (() => void) | undefined;
}

/** Tells somebody who only looks around what they find in a community. */
export function CommunityPublicPreviewPanel(props: CommunityPublicPreviewPanelProps) {
  const { community, access, onClose, onOpenJoin, onOpenJoinWithInvite, ...papers } = props;
  const { kind } = community;
  const { t } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const { landingLabel } = resolveCommunityLanding(community);
  const barrier = useBarrier(community.id, access);
  return (
    <Dialog
      open
      kicker={t('community.publicPreview')}
      title={community.name}
      description={useVisitorLine(community, access)}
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
      <CommunityInfoCard entrance={{ ...community, memberCount: countMembers(community) }} />
      <CommunityOffers kind={kind} destination={landingLabel} />
      <PaperLinks {...papers} />
    </Dialog>
  );
}
