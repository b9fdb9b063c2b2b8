import { postLinkClient } from '#chat/links/postLinkClient.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';
import { parsePostLinkTarget } from '#shell/links/postLinkTarget.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';

/** Leads to a message that everybody may read. Home says why, where it can't be read. */
export async function openPublicPost(shell: Shell, { url }: { url: string }): Promise<boolean> {
  const found: { message?: PlaceLink } = {};
  const isThere = await shell.navigation.prepare(async way => {
    const target = parsePostLinkTarget(url);
    const post = target && (await postLinkClient.resolvePostLink(target));
    if (!way.isCurrent()) return;
    if (post?.classification === 'POST') {
      const { communityId, channelId, messageId } = post;
      found.message = { type: 'community', communityId, channelId, messageId };
    } else way.open({ view: 'mentionFeed', publicPostUrl: url });
  });
  return found.message ? openDeepLink(shell, found.message) : isThere;
}
