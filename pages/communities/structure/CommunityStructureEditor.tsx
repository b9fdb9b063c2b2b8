import type { ChannelSpot } from '../channels/bringChannel.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { Direction } from '../rules/channelCategories.ts';
import type { CommunityAccess } from '../rules/communityPermissions.ts';
import { AudioSections } from './editor/AudioSections.tsx';
import { TextStructure } from './editor/TextStructure.tsx';

export interface StructureEditorProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  /** Of which the person wants to say who may do what. */
  openChannelId?: string | undefined;
  /* Each tells people what came of it, and answers whether it was done. */
  onCreateCategory(name: string): Promise<boolean>;
  onRenameCategory(categoryId: string, name: string): Promise<boolean>;
  onDeleteCategory(categoryId: string): Promise<boolean>;
  onMoveCategory(categoryId: string, direction: Direction): Promise<boolean>;
  /** Somebody has dragged a category to the place of another. */
  onBringCategory(categoryId: string, placeId: string): Promise<boolean>;
  onMoveChannel(categoryId: string, channelId: string, direction: Direction): Promise<boolean>;
  /** Somebody has dragged a channel there. */
  onBringChannel(channelId: string, spot: ChannelSpot): Promise<boolean>;
  onCreateChannel(categoryId: string): void;
  onEditChannel(channel: WorkspaceChannel): void;
  /** Asks before it deletes. */
  onDeleteChannel(channel: WorkspaceChannel): void;
}

/** Where things stand in a community: its categories and channels, or the sections of a radio or podcast community. */
export function CommunityStructureEditor(props: StructureEditorProps) {
  const { community } = props;
  const { id, kind } = community;
  return kind === 'text' ? (
    <TextStructure key={id} {...props} />
  ) : (
    <AudioSections key={id} community={community} kind={kind} />
  );
}
