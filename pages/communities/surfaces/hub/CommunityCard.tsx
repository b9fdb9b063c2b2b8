import { Count } from '#ui/controls/Count.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { CommunityCover, CommunityMark } from '../../branding/CommunityArt.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import './CommunityCard.css';

interface CommunityCardProps {
  community: Pick<WorkspaceCommunity, 'id' | 'name' | 'icon' | 'bannerUrl' | 'description'>;
  /** How many people it has, in words. Its line is kept free until that is known. */
  memberCount: string | undefined;
  unread?: { count: number; label: string };
  /** Says that somebody is live there, in place of what is unread. */
  live?: string | undefined;
  className?: string;
  onOpen(): void;
}

export const CommunityCard = ({ community, memberCount, unread, live, className = '', onOpen }: CommunityCardProps) => (
  <button type="button" className={`communities-card ${className}`} onClick={onOpen}>
    <CommunityCover community={community} height="low" />
    <CommunityMark community={community} size={44} />
    {live ? <Tag tone="live">{live}</Tag> : unread && <Count value={unread.count} label={unread.label} />}
    <span className="communities-card-body community-surface-card-body">
      <strong>{community.name}</strong>
      {community.description && <span>{community.description}</span>}
      <small>{memberCount ?? '\u00a0'}</small>
    </span>
  </button>
);
