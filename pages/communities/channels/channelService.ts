import { noBackend, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { recordAuditEntry } from '../audit/recordAuditEntry.ts';
import { firstRow } from '../backend/firstRow.ts';
import { reportedFailure } from '../backend/reportedFailure.ts';
import {
  CHANNEL_SELECT_COLUMNS,
  type ChannelRecord,
  type ChannelRow,
  type ChannelType,
  mapChannelRow,
  normalizeChannelName,
} from '../records/channelRecord.ts';

export interface CreateChannelInput {
  communityId: string;
  categoryId?: string | null;
  name: string;
  type?: ChannelType;
  topic?: string | null;
  isPrivate?: boolean;
  publicReadEnabled?: boolean;
}

/** What isn't named stays as it is stored, also when somebody else has changed it meanwhile. */
export interface UpdateChannelInput
  extends Partial<Pick<ChannelRecord, 'name' | 'type' | 'topic' | 'categoryId' | 'isPrivate' | 'publicReadEnabled'>> {
  channelId: string;
  communityId: string;
}

export interface DeleteChannelInput {
  channelId: string;
  communityId: string;
  channelName: string;
  /** Another channel that the person can see; null when there is none. */
  fallbackChannelId: string | null;
}

export interface ChannelDeletionResult {
  deletedChannelId: string;
  fallbackChannelId: string;
}

export function createChannelService({ getClient }: ServiceBackend) {
  return {
    normalizeChannelName,

    async listChannels(communityId: string): Promise<ServiceResult<readonly ChannelRecord[]>> {
      if (!communityId.trim()) return failure('VALIDATION_ERROR', 'Community ID is required.');
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client
        .from('channels')
        .select(CHANNEL_SELECT_COLUMNS)
        .eq('community_id', communityId)
        .order('position')
        .order('created_at');
      if (error) return reportedFailure('CHANNEL_LIST_FAILED', 'Could not load channels.', error);
      return { ok: true, data: data.map(mapChannelRow) };
    },

    async createChannel(input: CreateChannelInput): Promise<ServiceResult<ChannelRecord>> {
      const { communityId, isPrivate = false, publicReadEnabled = true, type = 'text' } = input;
      if (!communityId.trim()) return failure('VALIDATION_ERROR', 'Community ID is required.');
      const fault = findFault(input);
      if (fault) return failure('VALIDATION_ERROR', fault);
      const client = getClient();
      if (!client) return noBackend();
      const categoryId = input.categoryId?.trim();
      const { data, error } = await client.rpc('create_managed_text_channel', {
        target_community_id: communityId,
        // A category that only this page knows would be refused.
        target_category_id: isUuid(categoryId) ? categoryId : null,
        channel_name: normalizeChannelName(input.name),
        channel_type: type,
        channel_topic: input.topic?.trim() || null,
        channel_is_private: isPrivate,
        channel_public_read_enabled: !isPrivate && publicReadEnabled,
      });
      const row = firstRow<ChannelRow>(data);
      if (error || !row) return reportedFailure('CHANNEL_CREATE_FAILED', 'Could not create channel.', error);
      const channel = mapChannelRow(row);
      void recordAuditEntry(client, entryFor(channel, 'channel_create', `Created #${channel.name}`));
      return { ok: true, data: channel };
    },

    async updateChannel({ channelId, ...changes }: UpdateChannelInput): Promise<ServiceResult<ChannelRecord>> {
      if (!channelId.trim()) return failure('VALIDATION_ERROR', 'Channel ID is required.');
      const fault = findFault(changes);
      if (fault) return failure('VALIDATION_ERROR', fault);
      const client = getClient();
      if (!client) return noBackend();
      const refuse = (error: { message: string } | null) =>
        failure('CHANNEL_UPDATE_FAILED', error?.message || 'Could not update channel.');
      const stored = await client.from('channels').select(CHANNEL_SELECT_COLUMNS).eq('id', channelId).maybeSingle();
      if (!stored.data) return refuse(stored.error);
      // The backend takes the channel only as a whole.
      const next = { ...mapChannelRow(stored.data), ...changes };
      const { data, error } = await client.rpc('update_managed_channel', {
        target_channel_id: channelId,
        next_name: normalizeChannelName(next.name),
        next_type: next.type,
        next_topic: next.topic?.trim() || null,
        next_category_id: next.categoryId,
        next_is_private: next.isPrivate,
        next_public_read_enabled: !next.isPrivate && next.publicReadEnabled,
      });
      const row = firstRow<ChannelRow>(data);
      if (error || !row) return refuse(error);
      const channel = mapChannelRow(row);
      void recordAuditEntry(client, entryFor(channel, 'channel_update', `Updated #${channel.name}`));
      return { ok: true, data: channel };
    },

    async deleteChannel(input: DeleteChannelInput): Promise<ServiceResult<ChannelDeletionResult>> {
      const { channelId, communityId, fallbackChannelId } = input;
      if (!channelId.trim()) return failure('VALIDATION_ERROR', 'Channel ID is required.');
      if (!fallbackChannelId) {
        return failure('LAST_CHANNEL_REQUIRED', 'Create another channel before deleting the final channel.');
      }
      const client = getClient();
      if (!client) return noBackend();
      const { data, error } = await client.rpc('delete_managed_channel', {
        target_channel_id: channelId,
        confirmation_name: null,
      });
      const row = firstRow<{ deleted_channel_id?: string; fallback_channel_id?: string | null }>(data);
      const deletedChannelId = row?.deleted_channel_id;
      if (error || !deletedChannelId) {
        return failure('CHANNEL_DELETE_FAILED', error?.message || 'Could not delete channel.');
      }
      const deleted = { id: deletedChannelId, communityId };
      void recordAuditEntry(client, entryFor(deleted, 'channel_delete', `Deleted #${input.channelName}`));
      return { ok: true, data: { deletedChannelId, fallbackChannelId: row.fallback_channel_id ?? fallbackChannelId } };
    },
  };
}

export const channelService = createChannelService(serviceBackend);

function findFault({ name, topic }: { name?: string; topic?: string | null }): string | undefined {
  if (name !== undefined && !normalizeChannelName(name)) return 'Channel name is required.';
  return topic && topic.length > 300 ? 'Channel topic must be 300 characters or fewer.' : undefined;
}

const entryFor = (
  { id: targetId, communityId }: Pick<ChannelRecord, 'id' | 'communityId'>,
  actionType: Parameters<typeof recordAuditEntry>[1]['actionType'],
  reason: string,
) => ({ communityId, actionType, targetType: 'channel' as const, targetId, reason });
