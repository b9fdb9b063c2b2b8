import type { MouseEvent } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { useMemberCount } from '../copy/useMemberCount.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { communityIconImageUrl } from '../rules/communityMark.ts';

interface CommunityHeaderProps {
  community: WorkspaceCommunity;
  isVisitor: boolean;
  onOpenMenu(event: MouseEvent): void;
}

/** Says which community this is and how many people it has. */
export function CommunityHeader({ community, isVisitor, onOpenMenu }: CommunityHeaderProps) {
  const { t } = useTranslation('common');
  const { t: tFeed } = useTranslation('feed');
  const countMembers = useMemberCount();
  const { name, members, memberRosterCoverage } = community;
  const isPartial = memberRosterCoverage === 'partial';
  const count = isPartial ? tFeed('roster.memberCountUnavailable') : countMembers(members.length);
  const lines = isVisitor ? [(isPartial || members.length > 0) && count, t('community.publicPreview')] : [count];
  return (
    <ListRow
      className="communities-header"
      start={<PlaceMark community={{ ...community, avatarUrl: communityIconImageUrl(community) }} />}
      title={name}
      detail={lines.filter(Boolean).join(' · ')}
      end={<IconButton icon="more" label={t('community.openSettings')} aria-haspopup="menu" onClick={onOpenMenu} />}
    />
  );
}
