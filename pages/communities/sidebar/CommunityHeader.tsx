import type { MouseEvent } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { useRosterSize } from '../members/useRosterSize.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { communityIconImageUrl } from '../rules/communityMark.ts';

interface CommunityHeaderProps {
  community: WorkspaceCommunity;
  isVisitor: boolean;
  onOpenPanel(): void;
  onContextMenu(event: MouseEvent): void;
}

/** Says which community this is and how many people it has. */
export function CommunityHeader({ community, isVisitor, onOpenPanel, onContextMenu }: CommunityHeaderProps) {
  const { t } = useTranslation('common');
  const count = useRosterSize(community);
  const isUnknown = !community.memberRosterCoverage && !community.members.length;
  const lines = isVisitor ? [!isUnknown && count, t('community.publicPreview')] : [count];
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard finds the same behind the button
    <div onContextMenu={onContextMenu}>
      <ListRow
        className="communities-header"
        start={<PlaceMark community={{ ...community, avatarUrl: communityIconImageUrl(community) }} />}
        title={community.name}
        detail={lines.filter(Boolean).join(' · ')}
        end={
          <IconButton icon="more" label={t('community.openSettings')} aria-haspopup="dialog" onClick={onOpenPanel} />
        }
      />
    </div>
  );
}
