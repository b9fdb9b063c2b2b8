/*
 * Asks the backend what a message link or a share path stands for, and passes on answers that fit
 * the question. A message reply goes through ask and readPost, then its pictures are signed if the
 * caller wants them. The scope of the requests is noted at the start and compared after each wait,
 * so that an answer is dropped once another person is using the application. Failures while asking
 * or signing become UNAVAILABLE, and the two methods for sharing fall back to a link that needs no
 * answer.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { buildMessageLink, type PostLinkTarget, parsePostLinkTarget } from '#shell/links/postLinkTarget.ts';
import { signMedia } from './previews/backendMedia.ts';

export interface PostLinkPreview {
  readonly classification: 'POST';
  readonly communityId: string;
  readonly channelId: string;
  readonly messageId: string;
  readonly communityName: string;
  readonly channelName: string;
  readonly excerpt: string;
  readonly createdAt: string;
  readonly authorName: string;
  /** The address that everybody can open, if the message has one. */
  readonly canonicalUrl: string | null;
  readonly avatarUrl: string | null;
  readonly imageUrl: string | null;
}

export type PostLinkResult = PostLinkPreview | { readonly classification: 'DELETED' | 'UNAUTHORIZED' | 'UNAVAILABLE' };

interface PostLinkOptions {
  readonly signal?: AbortSignal | undefined;
  /** Also the author's picture and the message's first. */
  readonly images?: boolean | undefined;
}

export interface PostLinkClient {
  resolvePostLink(target: PostLinkTarget, options?: PostLinkOptions): Promise<PostLinkResult>;
  /** The best link to share a message by. */
  resolveCanonicalPostUrl(communityId: string, channelId: string, messageId: string): Promise<string>;
  /** The address that everybody can open; the fallback when there is none. */
  resolvePublicSharePath(kind: 'profile' | 'community' | 'clip', id: string, fallback: string): Promise<string>;
}

/**
 * Seconds for which a signed picture address holds; whoever keeps a preview longer has to resolve
 * it again.
 */
const signedFor = 90;
/**
 * One of these missing or of another type makes readPost refuse the whole reply. Empty names and
 * excerpts pass, since just the type is checked here.
 */
const requiredTexts = [
  'communityId',
  'channelId',
  'messageId',
  'communityName',
  'channelName',
  'excerpt',
  'createdAt',
] as const;
const unavailable = { classification: 'UNAVAILABLE' } as const;
/**
 * One to 400 characters in parts joined by single slashes. A part that is "." or ".." is refused:
 * "a/b.png" passes, "a/../b.png" doesn't, and neither does a path with a slash at its start or
 * end.
 */
const mediaPath = /^(?=.{1,400}$)(?!\.{1,2}(\/|$))[\w.-]+(\/(?!\.{1,2}(\/|$))[\w.-]+)*$/;

export function createPostLinkClient({ getClient, requests }: ServiceBackend): PostLinkClient {
  async function resolvePostLink(
    target: PostLinkTarget,
    { signal, images }: PostLinkOptions = {},
  ): Promise<PostLinkResult> {
    const client = getClient();
    if (!client) return unavailable;
    // Must be read before the first wait. Read later, it could already belong to the next person,
    // and the comparison would find no change.
    const scope = requests.cacheScope();
    // What one person may read is never shown to the next.
    const isOver = () => signal?.aborted || requests.cacheScope() !== scope;
    try {
      const reply = await ask(client, target, signal);
      if (isOver() || !reply) return unavailable;
      const { classification } = reply;
      if (classification === 'DELETED' || classification === 'UNAUTHORIZED') return { classification };
      const post = readPost(reply, target);
      if (!post) return unavailable;
      // Null without any request when pictures aren't wanted or the path has another form. A
      // picture that signMedia turns down is also null and leaves the rest of the preview intact,
      // but a rejected request ends in the catch below and costs the whole preview.
      const sign = (bucket: string, path: unknown) =>
        images && typeof path === 'string' && mediaPath.test(path) ? signMedia(client, bucket, path, signedFor) : null;
      const [avatarUrl, imageUrl] = await Promise.all([
        sign('profile-media', reply.avatarPath),
        sign('message-attachments', reply.imagePath),
      ]);
      // Signing waits as well, so the person or the signal may have changed since the first check.
      return isOver() ? unavailable : { ...post, avatarUrl, imageUrl };
    } catch {
      return unavailable;
    }
  }

  return {
    resolvePostLink,
    // Builds the plain link first and reads it back as a target. If it can't be read, the message
    // isn't found or it has no public address, that plain link is the result.
    async resolveCanonicalPostUrl(communityId, channelId, messageId) {
      const place = { communityId, channelId, messageId };
      const link = buildMessageLink(place);
      const target = parsePostLinkTarget(link);
      const post = target ? await resolvePostLink(target) : unavailable;
      return (post.classification === 'POST' && post.canonicalUrl) || link;
    },
    async resolvePublicSharePath(kind, id, fallback) {
      // An id that is no UUID leaves the client null, so nothing is asked, the reply stays
      // undefined and isSharePath leads to the fallback.
      const client = isUuid(id) ? getClient() : null;
      const reply = await client?.rpc('resolve_zuvan_public_share_path_v1', { p_kind: kind, p_id: id });
      return isSharePath(kind, id, reply?.data) ? serviceWebOrigin + reply?.data : fallback;
    },
  };
}

export const postLinkClient = createPostLinkClient(serviceBackend);

async function ask(client: SupabaseClient, target: PostLinkTarget, signal: AbortSignal | undefined) {
  const { messageId: p_message } = target;
  // A target names its community either by slug or by id together with the channel; the question
  // carries one form, not both.
  const place =
    'slug' in target ? { p_slug: target.slug } : { p_community: target.communityId, p_channel: target.channelId };
  const request = client.rpc('resolve_zuvan_post_link_v1', { p_message, ...place });
  const { data, error } = await (signal ? request.abortSignal(signal) : request);
  return !error && isRecord(data) ? data : null;
}

function readPost(reply: Record<string, unknown>, target: PostLinkTarget) {
  const texts = requiredTexts.map(name => [name, reply[name]] as const);
  if (reply.classification !== 'POST' || texts.some(([, text]) => typeof text !== 'string')) return null;
  const post = Object.fromEntries(texts) as Record<(typeof requiredTexts)[number], string>;
  // The reply must be about the message that was asked for, otherwise a preview could stand under
  // the wrong link.
  if (post.messageId !== target.messageId || !isUuid(post.communityId) || !isUuid(post.channelId)) return null;
  const { authorName, canonicalPath } = reply;
  // The path is read by the same parser as a typed link. It counts if it has the form with a slug
  // and names this message; otherwise the post is still shown, with a null address.
  const canonical = typeof canonicalPath === 'string' ? parsePostLinkTarget(serviceWebOrigin + canonicalPath) : null;
  const isSame = canonical && 'slug' in canonical && canonical.messageId === post.messageId;
  return {
    classification: 'POST' as const,
    ...post,
    authorName: typeof authorName === 'string' ? authorName : '',
    canonicalUrl: isSame ? canonical.canonicalUrl : null,
  };
}

function isSharePath(kind: 'profile' | 'community' | 'clip', id: string, path: unknown): path is string {
  if (typeof path !== 'string') return false;
  if (kind === 'clip') return path === `/clip/${id}`;
  return (kind === 'profile' ? /^\/@[a-z\d._]{3,24}$/ : /^\/c\/[a-z\d-]{3,48}$/).test(path);
}
