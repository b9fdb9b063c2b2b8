import type { ReactNode } from 'react';
import { useBarrier } from '#communities/membership/useBarrier.ts';
import { useVisitorLine } from '#communities/membership/useVisitorLine.ts';
import { openCommunityMenu } from '#communities/menus/communityMenu.ts';
import { joinCommunityDialog } from '#communities/menus/menuServices.ts';
import { communityPanel } from '#communities/panels/communityPanel.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { CommunityAccess } from '#communities/rules/communityPermissions.ts';
import { CommunityHeader } from '#communities/sidebar/CommunityHeader.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Panel } from '#ui/layout/Sheet.tsx';
import { Notice } from '#ui/notices/Notice.tsx';

interface AudioPanelProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  /** Names its parts for those who don't see them. */
  label: string;
  /** A `PathItem` for each part. */
  children: ReactNode;
}

/** The parts of a podcast or a station, where other communities have their channels. */
export function AudioPanel({ community, access, label, children }: AudioPanelProps) {
  const { t } = useTranslation('community');
  const shell = useShell();
  const { id: communityId, name } = community;
  const visitorLine = useVisitorLine(community, access);
  const barrier = useBarrier(communityId, access);
  const joining = access.canJoin ? shell.use(joinCommunityDialog) : null;
  return (
    <Panel label={name} className="communities-sidebar">
      <CommunityHeader
        community={community}
        access={access}
        onOpenPanel={() => void shell.dialogs.open(communityPanel, { communityId })}
        onContextMenu={event => openCommunityMenu(shell, community, event)}
      />
      <PathNav label={label} next="page">
        <ScrollArea overlay>
          {access.isVisitor && (
            <Notice
              className="communities-visitor"
              {...(joining && {
                action: {
                  label: t(`discovery.${barrier ?? 'join'}`),
                  onSelect: () => void shell.dialogs.open(joining, { communityId }),
                },
              })}
            >
              {visitorLine}
            </Notice>
          )}
          {children}
        </ScrollArea>
      </PathNav>
    </Panel>
  );
}
