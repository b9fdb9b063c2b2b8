import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { CommunityCover, CommunityMark } from '../surfaces/CommunityArt.tsx';
import './CommunityCard.css';

interface CommunityCardProps {
  community: WorkspaceCommunity;
  /** Stand in one line below the name. */
  facts: readonly string[];
}

/** The face of a community, as others see it. */
export function CommunityCard({ community, facts }: CommunityCardProps) {
  const { t } = useTranslation('common');
  const { kind, name, description } = community;
  return (
    <div className="communities-card">
      <CommunityCover community={community} />
      <CommunityMark community={community} size={56} />
      <h3>{name}</h3>
      <small>{facts.join(' · ')}</small>
      <p>{description?.trim() || t(`communityCreate.kind.${kind}.description`)}</p>
    </div>
  );
}
