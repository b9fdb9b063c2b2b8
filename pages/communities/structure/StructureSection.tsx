/*
 * Connects the structure editor to one community: each callback of the editor becomes an action on
 * the shell, with the id of the community filled in. Whatever has been put into the structureParts
 * slot is drawn above the editor and gets the same props as this section. No state is kept here;
 * the editor shows what the community in the props says.
 */
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { bringChannel } from '../channels/bringChannel.ts';
import { deleteChannel, moveChannel } from '../channels/channelActions.ts';
import { createChannelDialog, editChannelDialog } from '../channels/channelDialogs.ts';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { CommunityStructureEditor } from './CommunityStructureEditor.tsx';
import { bringCategory, createCategory, deleteCategory, moveCategory, renameCategory } from './categoryActions.ts';
import { structureParts } from './structureParts.ts';

/** The structure editor within a community's management. */
export function StructureSection(props: ManagementSectionProps) {
  // The part of the management that was asked for is taken as the id of a channel, the one whose
  // access the editor opens.
  const { community, access, part } = props;
  const shell = useShell();
  const { id: communityId } = community;
  // Changes to categories and places hand their promise back, because the editor wants to know
  // whether they were done. Creating, editing and deleting a channel answer nothing: the void lets
  // the promise go, and the editor doesn't wait for the dialog.
  return (
    <>
      <SlotPlace slot={structureParts} props={props} />
      <CommunityStructureEditor
        community={community}
        access={access}
        openChannelId={part}
        onCreateCategory={name => createCategory(shell, communityId, name)}
        onRenameCategory={(categoryId, name) => renameCategory(shell, communityId, categoryId, name)}
        onDeleteCategory={categoryId => deleteCategory(shell, communityId, categoryId)}
        onMoveCategory={(categoryId, direction) => moveCategory(shell, communityId, categoryId, direction)}
        onBringCategory={(categoryId, placeId) => bringCategory(shell, communityId, categoryId, placeId)}
        onMoveChannel={(categoryId, channelId, direction) =>
          moveChannel(shell, { communityId, categoryId, channelId }, direction)
        }
        onBringChannel={(channelId, spot) => bringChannel(shell, communityId, channelId, spot)}
        onCreateChannel={categoryId => void shell.dialogs.open(createChannelDialog, { community, categoryId })}
        onEditChannel={channel => void shell.dialogs.open(editChannelDialog, { community, channel })}
        onDeleteChannel={channel => void deleteChannel(shell, community, channel)}
      />
    </>
  );
}
