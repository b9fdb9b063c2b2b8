import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { deleteChannel, moveChannel } from '../channels/channelActions.ts';
import { createChannelDialog, editChannelDialog } from '../channels/channelDialogs.ts';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { CommunityStructureEditor } from './CommunityStructureEditor.tsx';
import { createCategory, deleteCategory, moveCategory, renameCategory } from './categoryActions.ts';

/** The structure editor within a community's management. */
export function StructureSection({ community, access }: ManagementSectionProps) {
  const shell = useShell();
  const { id: communityId } = community;
  return (
    <CommunityStructureEditor
      community={community}
      access={access}
      onCreateCategory={name => createCategory(shell, communityId, name)}
      onRenameCategory={(categoryId, name) => renameCategory(shell, communityId, categoryId, name)}
      onDeleteCategory={categoryId => deleteCategory(shell, communityId, categoryId)}
      onMoveCategory={(categoryId, direction) => moveCategory(shell, communityId, categoryId, direction)}
      onMoveChannel={(categoryId, channelId, direction) =>
        moveChannel(shell, { communityId, categoryId, channelId }, direction)
      }
      onCreateChannel={categoryId => void shell.dialogs.open(createChannelDialog, { community, categoryId })}
      onEditChannel={channel => void shell.dialogs.open(editChannelDialog, { community, channel })}
      onDeleteChannel={channel => void deleteChannel(shell, community, channel)}
    />
  );
}
