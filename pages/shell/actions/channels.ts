import {
  type CreateChannelInput,
  channelService,
  type UpdateChannelInput,
} from '#communities/channels/channelService.ts';
import type { WorkspaceChannel } from '#communities/records/workspaceCommunity.ts';
import { canViewChannel } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityAccess.ts';
import { communityStructureService, type Direction } from '#communities/structure/communityStructureService.ts';
import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { listWorkspaceChannels } from '../communities/workspaceChannels.ts';
import type { Shell } from '../kernel/shell.ts';
import { openCommunity } from '../navigation/openCommunity.ts';
import { askToConfirm } from '../notices/askToConfirm.ts';
import { pushFailure } from '../notices/socialError.ts';
import { systemText } from '../notices/systemText.ts';

/* Each shows the change in the community's list, tells the person what came of it, and answers whether it was done. */

export async function createChannel(shell: Shell, draft: CreateChannelInput): Promise<boolean> {
  const created = await channelService.createChannel(draft);
  if (!created.ok) {
    pushFailure(created.error);
    return false;
  }
  const channel = created.data;
  shell.workspace.communities.addChannel(channel);
  await openCommunity(shell, channel.communityId, channel.id);
  pushToast(systemText('system.channelCreated', { name: channel.name }), 'success');
  return true;
}

export async function updateChannel({ workspace }: Shell, changes: UpdateChannelInput): Promise<boolean> {
  const updated = await channelService.updateChannel(changes);
  if (!updated.ok) {
    pushFailure(updated.error);
    return false;
  }
  workspace.communities.addChannel(updated.data, { existingOnly: true });
  pushToast(systemText('system.channelUpdated'), 'success');
  return true;
}

/** Asks first: nobody can bring the messages back. */
export async function deleteChannel(shell: Shell, communityId: string, channel: WorkspaceChannel): Promise<boolean> {
  const { workspace, userId = '' } = shell;
  const { communities, messages, selection } = workspace;
  const community = communities.find(communityId);
  if (!community) return false;
  const access = getCommunityAccess(userId, community);
  if (!access.isOwner) {
    pushToast(systemText('system.channelDeleteOwner'), 'error');
    return false;
  }
  const [title, verb] = [systemText('context.deleteChannel'), systemText('action.delete')];
  if (!(await askToConfirm(shell, { title, body: `#${channel.name}`, verb, tone: 'danger' }))) return false;
  const fallback = listWorkspaceChannels(community).find(
    other => other.id !== channel.id && canViewChannel(access, other),
  );
  const deleted = await channelService.deleteChannel({
    ...{ communityId, channelId: channel.id, channelName: channel.name },
    fallbackChannelId: fallback?.id ?? null,
  });
  if (shell.userId !== userId) return false;
  if (!deleted.ok) {
    pushFailure(deleted.error);
    return false;
  }
  const wasOpen = selection.getSnapshot().channel.id === channel.id;
  const place = { communityId, channelId: channel.id };
  for (const { id } of messages.of(channel.id).getSnapshot().messages) messages.removeLocalMessage({ ...place, id });
  communities.removeChannel(place);
  if (wasOpen) selection.setActiveChannelId(deleted.data.fallbackChannelId);
  pushToast(systemText('system.channelDeleted'), 'success');
  return true;
}

export async function moveChannel(
  { workspace }: Shell,
  communityId: string,
  categoryId: string,
  channelId: string,
  direction: Direction,
): Promise<boolean> {
  // Until the channels have loaded, only this page knows the group of those without a category.
  if (!isDemoDataSource && !(isUuid(channelId) && isUuid(categoryId))) {
    void workspace.reloadCommunity(communityId);
    pushToast(systemText(isUuid(channelId) ? 'system.channelCategoryRefreshing' : 'system.channelListRefreshing'));
    return false;
  }
  const moved = await communityStructureService.moveTextChannel(communityId, categoryId, channelId, direction);
  if (!moved.ok) {
    pushFailure(moved);
    return false;
  }
  workspace.communities.moveChannel(communityId, categoryId, channelId, direction);
  pushToast(systemText('system.channelOrderUpdated'), 'success');
  return true;
}
