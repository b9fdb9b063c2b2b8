/*
 * Asks the backend what a product link is about and keeps the answers. A link is first reduced to
 * its canonical address, which is the key for sharing; behind it a limiter lets few loads run at
 * once, and the reply is read into a preview, with pictures added for a profile. The preview is
 * then also kept under the key of the thing itself. Each load remembers the cache scope it began
 * in, and its result counts only while that scope lasts.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { answerWithin } from '#core/loading/answerWithin.ts';
import { createLimiter } from '#core/state/createLimiter.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { LinkPreviewResult, ProfilePreview } from './linkPreview.ts';
import { isStorageUrl, signMedia } from './previews/backendMedia.ts';
import { readLinkPreview } from './previews/readLinkPreview.ts';
import { parseProductLink } from './productLinks.ts';

export interface LinkPreviewClient {
  /** What a link to a person, a community or an event is about. Answers are shared and kept for some minutes. */
  loadLinkPreview(link: string): Promise<LinkPreviewResult>;
  /** What is known of a link already. */
  cachedLinkPreview(link: string): LinkPreviewResult | undefined;
  cachedProfilePreview(userId: string): ProfilePreview | undefined;
}

/**
 * Five minutes in milliseconds.
 */
const keptFor = 300_000;
const patience = 8_000;
const mostAtOnce = 4;
const signedFor = 3_600;
/**
 * Pictures that a reply names are checked against these buckets by isStorageUrl.
 */
const mediaBuckets = ['profile-media', 'community-branding', 'community-icons', 'avatars', 'community-media'];
const unavailable: LinkPreviewResult = { classification: 'UNAVAILABLE' };

/**
 * linkPreviews.feature.ts drops kept answers by the beginnings of these keys, so a change here
 * must be made there too.
 */
const urlKey = (canonicalUrl: string) => `link-preview:url:${canonicalUrl}`;
const profileKey = (userId: string) => `link-preview:profile:${userId}`;

/** Several links may lead to one thing, which is kept under this key. */
function previewCacheKey(preview: LinkPreviewResult): string | null {
  if (preview.classification === 'PROFILE') return profileKey(preview.userId);
  if (preview.classification === 'COMMUNITY') return `link-preview:community:${preview.communityId}`;
  return preview.classification === 'EVENT' ? `link-preview:event:${preview.eventId}` : null;
}

export function createLinkPreviewClient({
  getClient,
  requests,
}: Pick<ServiceBackend, 'getClient' | 'requests'>): LinkPreviewClient {
  const limited = createLimiter(mostAtOnce);

  async function ask(client: SupabaseClient, procedure: string, args: object): Promise<unknown> {
    requests.note(`rpc:${procedure}`);
    const nothing: { data: unknown } = { data: null };
    // When time runs out the answer is `nothing`, so callers see null just as they do for a reply
    // without data.
    return (await answerWithin(patience, client.rpc(procedure, args), nothing)).data;
  }

  async function fetchPreview(url: string): Promise<LinkPreviewResult> {
    const client = getClient();
    const reply = client && (await ask(client, 'resolve_zuvan_link_preview_v1', { raw_url: url }));
    if (!client || !reply) return unavailable;
    const preview = readLinkPreview(reply, {
      url,
      isOurMedia: media => isStorageUrl(client, media, mediaBuckets),
    });
    // A profile costs a second request within the same turn of the limiter.
    return preview.classification === 'PROFILE' ? addMedia(client, preview) : preview;
  }

  /** A profile without its pictures is still worth showing. */
  async function addMedia(client: SupabaseClient, preview: ProfilePreview): Promise<ProfilePreview> {
    const media = await ask(client, 'get_link_preview_profile_media_v1', { target_user_id: preview.userId });
    if (!isRecord(media)) return preview;
    // A missing or empty path gives null without asking for a signature.
    const sign = (path: unknown) =>
      typeof path === 'string' && path ? signMedia(client, 'profile-media', path, signedFor) : null;
    const [avatarUrl, coverUrl] = await Promise.all([sign(media.avatarPath), sign(media.coverPath)]);
    const followerCount = typeof media.followerCount === 'number' ? media.followerCount : preview.followerCount;
    // A count of 0 also makes the profile public, since it is compared with null; an empty picture
    // address wouldn't.
    const isPublic = followerCount !== null || avatarUrl || coverUrl;
    return {
      ...preview,
      avatarUrl: avatarUrl ?? preview.avatarUrl,
      coverUrl,
      followerCount,
      visibility: isPublic ? 'public' : preview.visibility,
    };
  }

  return {
    async loadLinkPreview(link) {
      const { canonicalUrl } = parseProductLink(link);
      if (!canonicalUrl) return { classification: 'UNSUPPORTED' };
      // Read before anything is awaited, so that it belongs to whoever asked.
      const scope = requests.cacheScope();
      const isCurrent = () => requests.cacheScope() === scope;
      const load = async () => {
        // The load may have waited for its turn, so the scope is checked before the request and
        // again after it. A failure becomes an answer here and never rejects.
        const preview = isCurrent() ? await fetchPreview(canonicalUrl).catch(() => unavailable) : unavailable;
        const key = isCurrent() ? previewCacheKey(preview) : null;
        // Lets cachedProfilePreview find a profile that was loaded by its address. Results without
        // a key skip this.
        if (key) return requests.share(key, keptFor, async () => preview);
        return isCurrent() ? preview : unavailable;
      };
      const isWorthKeeping = (preview: LinkPreviewResult) => preview.classification !== 'UNAVAILABLE';
      // The limiter is inside the shared load, so a second caller for the same address takes up no
      // turn of its own.
      return requests.share(urlKey(canonicalUrl), keptFor, () => limited(load), { cacheIf: isWorthKeeping });
    },
    cachedLinkPreview(link) {
      const { canonicalUrl } = parseProductLink(link);
      return canonicalUrl ? requests.readCached(urlKey(canonicalUrl)) : undefined;
    },
    cachedProfilePreview: userId => requests.readCached(profileKey(userId)),
  };
}

export const linkPreviewClient = createLinkPreviewClient(serviceBackend);
