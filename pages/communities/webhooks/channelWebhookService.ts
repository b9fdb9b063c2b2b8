import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { appConfiguration } from '#core/config/appConfiguration.ts';
import { pausedBy } from '#core/flags/pausedBy.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** Lets another service write into a channel. */
export interface ChannelWebhook {
  readonly id: string;
  readonly channelId: string;
  readonly name: string;
  readonly createdAt: string;
  /** It stays in the list, and nothing gets through any more. */
  readonly isRevoked: boolean;
}

export interface CreatedChannelWebhook {
  readonly webhook: ChannelWebhook;
  /** Where the other service sends its messages. */
  readonly address: string;
  /** Nobody ever sees it again. */
  readonly token: string;
}

interface WebhookRow {
  channel_id: string;
  created_at: string;
  revoked_at: string | null;
}
/** Rows and procedures name the same differently. */
type ListedRow = WebhookRow & { id: string; name: string };
type AnsweredRow = WebhookRow & { webhook_id: string; webhook_name: string; token_once?: string };

export const longestWebhookName = 80;

const refusals = {
  list: failure('WEBHOOKS_FAILED', 'Corvela could not load channel webhooks.'),
  create: failure('WEBHOOK_CREATE_FAILED', 'Corvela could not create this webhook.'),
  revoke: failure('WEBHOOK_REVOKE_FAILED', 'Corvela could not revoke this webhook.'),
};

const addressOf = (id: string) =>
  `${appConfiguration.supabase.url}/functions/v1/webhook-message?id=${encodeURIComponent(id)}`;

export const createChannelWebhookService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** The newest first. */
  list(communityId: string): Promise<ServiceResult<readonly ChannelWebhook[]>> {
    return ask(
      getClient,
      client =>
        client
          .from('webhooks')
          .select<string, ListedRow>('id, channel_id, name, revoked_at, created_at')
          .eq('community_id', communityId)
          .order('created_at', { ascending: false }),
      refusals.list,
      rows => rows.map(row => toWebhook(row.id, row.name, row)),
    );
  },

  async create(communityId: string, channelId: string, name: string): Promise<ServiceResult<CreatedChannelWebhook>> {
    const paused = pausedBy('disableWebhooks', 'enableWebhooks');
    if (paused) return paused;
    const webhook = {
      target_community_id: communityId,
      target_channel_id: channelId,
      target_webhook_name: name.trim().slice(0, longestWebhookName),
      webhook_avatar_url: null,
    };
    return ask(
      getClient,
      client => client.rpc('create_channel_webhook', webhook),
      refusals.create,
      ([row]: AnsweredRow[]) =>
        row?.token_once
          ? {
              webhook: toWebhook(row.webhook_id, row.webhook_name, row),
              address: addressOf(row.webhook_id),
              token: row.token_once,
            }
          : undefined,
    );
  },

  revoke(id: string): Promise<ServiceResult<ChannelWebhook>> {
    return ask(
      getClient,
      client => client.rpc('revoke_channel_webhook', { target_webhook_id: id }),
      refusals.revoke,
      ([row]: AnsweredRow[]) => row && toWebhook(row.webhook_id, row.webhook_name, row),
    );
  },
});

export const channelWebhookService = createChannelWebhookService(serviceBackend);

const toWebhook = (id: string, name: string, row: WebhookRow): ChannelWebhook => ({
  id,
  name,
  channelId: row.channel_id,
  createdAt: row.created_at,
  isRevoked: Boolean(row.revoked_at),
});
