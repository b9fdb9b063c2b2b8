import type { DialogProps } from '#shell/kernel/dialogs.ts';
import type { Load } from '#shell/kernel/feature.ts';
import type { ChannelType } from '../records/channelRecord.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';

/* Open them with `shell.dialogs.open(editChannelDialog, { community, channel })`. */

export interface CreateChannelPlace {
  readonly community: WorkspaceCommunity;
  /** Where the channel will stand unless the person chooses another category. */
  readonly categoryId?: string | undefined;
  /** What the person came for. */
  readonly type?: ChannelType | undefined;
}

export interface EditedChannel {
  readonly community: WorkspaceCommunity;
  readonly channel: WorkspaceChannel;
  /** What the person came for. */
  readonly beginsAt?: 'topic' | undefined;
}

export const createChannelDialog: Load<DialogProps & CreateChannelPlace> = async () =>
  (await import('./dialogs/CreateChannelHost.tsx')).CreateChannelHost;

export const editChannelDialog: Load<DialogProps & EditedChannel> = async () =>
  (await import('./dialogs/EditChannelHost.tsx')).EditChannelHost;
