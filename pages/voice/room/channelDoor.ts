import type { ReactNode } from 'react';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import type { Load } from '#shell/kernel/feature.ts';
import { service } from '#shell/kernel/service.ts';

export interface ChannelDoorProps {
  community: WorkspaceCommunity;
  channel: WorkspaceChannel;
  /** The voice room, for channels that are nothing more than that. */
  children: ReactNode;
}

/** Provided by the meetings, whose rooms stand among the voice channels and are entered in their own way. */
export const channelDoor = service<Load<ChannelDoorProps> | null>('channelDoor', null);
