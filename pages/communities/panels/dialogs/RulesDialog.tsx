import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { HouseRules } from '../../guidelines/HouseRules.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';

/** What holds in this community, while the guidelines hold in all of them. */
export function RulesDialog({ community, onClose }: { community: WorkspaceCommunity; onClose(): void }) {
  const { t } = useTranslation('community');
  return (
    <Dialog open title={community.name} onClose={onClose}>
      <HouseRules
        community={community}
        skeleton={<Skeleton shape="line" rows={4} />}
        empty={<p>{t('rules.none')}</p>}
      />
    </Dialog>
  );
}
