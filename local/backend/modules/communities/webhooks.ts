import { type Ctx, fn, rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, Refusal, table, text, time, uuid } from '../../core/schema.ts';
import { fingerprint, randomHex } from '../../core/secrets.ts';
import { messages } from '../chat/messages.ts';
import { tellListeners } from '../chat/tellListeners.ts';
import { audit_log } from './auditLog.ts';
import { channels, may, requirePermission } from './communities.ts';

/** Other services that may write into a channel. */
export const webhooks = table(
  {
    id,
    community_id: uuid.refs('communities', 'cascade'),
    channel_id: uuid.refs('channels', 'cascade'),
    name: text,
    avatar_url: text.null,
    created_by: uuid.refs('profiles', 'cascade'),
    revoked_at: time.null,
    created_at: now,
    updated_at: now,
    token_hash: text,
  },
  {
    read: (webhook, who, db) => may(db, who.uid, 'manageChannels', webhook),
    hidden: () => ['token_hash'],
  },
);

const hash = (token: string) => fingerprint(token);
const longestName = 80;
const longestContent = 4000;

export const create_channel_webhook = rpc(
  {
    target_community_id: uuid,
    target_channel_id: uuid,
    target_webhook_name: text,
    webhook_avatar_url: text.null,
  },
  ({ db, me: created_by }, { target_community_id: community_id, target_channel_id: channel_id, ...args }) => {
    requirePermission(db, created_by, 'manageChannels', community_id);
    const name = args.target_webhook_name.trim().slice(0, longestName);
    if (!name || !db(channels).has({ id: channel_id, community_id })) fail('WEBHOOK_INVALID', '23514');
    const token_once = randomHex(32);
    const webhook = db(webhooks).insert({
      community_id,
      channel_id,
      name,
      created_by,
      avatar_url: args.webhook_avatar_url,
      token_hash: hash(token_once),
    });
    db(audit_log).insert({
      community_id,
      actor_id: created_by,
      action_type: 'webhook_create',
      target_type: 'webhook',
      target_id: webhook.id,
      reason: name,
    });
    const { id: webhook_id, token_hash: _, ...shown } = webhook;
    return [{ ...shown, webhook_id, webhook_name: name, token_once }];
  },
);

export const revoke_channel_webhook = rpc({ target_webhook_id: uuid }, ({ db, me }, { target_webhook_id }) => {
  const webhook = db(webhooks).get(target_webhook_id) ?? fail('WEBHOOK_UNAVAILABLE');
  const { community_id, name } = webhook;
  requirePermission(db, me, 'manageChannels', community_id);
  const time = currentTime();
  db(webhooks).update({ id: webhook.id, revoked_at: null }, { revoked_at: time, updated_at: time });
  const entry = { community_id, actor_id: me, action_type: 'webhook_revoke', target_type: 'webhook' };
  db(audit_log).insert({ ...entry, target_id: webhook.id, reason: name });
  const { id: webhook_id, token_hash: _, ...shown } = db(webhooks).need(webhook.id);
  return [{ ...shown, webhook_id, webhook_name: name }];
});

/** Where the other service sends what it has to say, with its token. */
export const webhookMessage = fn<{ content?: unknown } | undefined>('webhook-message', postAsWebhook, { isOpen: true });

function postAsWebhook({ db, headers }: Ctx, body: { content?: unknown } | undefined, request: Request) {
  const token = /^Bearer (\S+)$/i.exec(headers.authorization ?? '')?.[1] ?? '';
  const webhook = db(webhooks).get(new URL(request.url).searchParams.get('id') ?? '');
  if (!webhook || webhook.revoked_at || webhook.token_hash !== hash(token)) {
    throw new Refusal(401, 'WEBHOOK_TOKEN_INVALID', 'This token opens no webhook.');
  }
  const content = typeof body?.content === 'string' ? body.content.trim() : '';
  if (!content || content.length > longestContent) {
    throw new Refusal(400, 'CONTENT_INVALID', `Send {"content": "…"} with 1 to ${longestContent} characters.`);
  }
  const { id: webhook_id, name: webhook_name, channel_id, community_id, created_by: author_id } = webhook;
  const [last] = db(messages).page(
    { channel_id },
    { orderBy: 'sequence', descending: true, filter: ({ sequence }) => sequence !== null, limit: 1 },
  );
  const sequence = (last?.sequence ?? 0) + 1;
  const place = { community_id, channel_id, author_id, sequence };
  const message = db(messages).insert({ ...place, body: content, webhook_id, webhook_name });
  tellListeners(db, message, db(channels).need(channel_id));
  return { id: message.id };
}
