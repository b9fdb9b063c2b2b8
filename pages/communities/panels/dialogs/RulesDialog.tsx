import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { HouseRules } from '../../guidelines/HouseRules.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';

interface RulesDialogProps {
  community: WorkspaceCommunity;
  /** Leads those who may write rules to where they do it. */
  onWrite: (() => void) | undefined;
  onClose(): void;
}

/** What holds in this community, while the guidelines hold in all of them. */
export function RulesDialog({ community, onWrite, onClose }: RulesDialogProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  function write() {
    onClose();
    onWrite?.();
  }
  return (
    <Dialog open title={community.name} onClose={onClose}>
      <HouseRules
        community={community}
        skeleton={<Skeleton shape="line" rows={4} />}
        empty={
          <EmptyRoom
            small
            scene="campfire"
            title={t('rules.none')}
            verb={tCommon('communitySettings.addRule')}
            kind="primary"
            onAct={onWrite && write}
          />
        }
      />
    </Dialog>
  );
}
