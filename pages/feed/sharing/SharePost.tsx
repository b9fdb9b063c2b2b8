import { postLinkClient } from '#chat/links/postLinkClient.ts';
import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';
import { visibleMentionContexts } from '../items/visibleMentionContexts.ts';
import { writePost } from '../posting/writePost.ts';
import { buildMentionQuote } from './buildMentionQuote.ts';
import { FeedShareMenu } from './FeedShareMenu.tsx';

/** Passes a post on: with one's own words, as a quote, or as a link that leads back to it. */
export function SharePost({ item }: { item: MentionFeedItem }) {
  const { t } = useTranslation('feed');
  const shell = useShell();
  const { communityId, channelId, messageId } = item;
  return (
    <FeedShareMenu
      title={t('share.title')}
      buttonLabel={t('card.share')}
      onWrite={{
        label: t('share.quotePost'),
        hint: t('share.quotePostHint'),
        run: () => writePost(shell, { id: item.messageId, text: `${quote(shell, item)}\n\n` }),
      }}
      actions={[
        {
          id: 'quote',
          icon: 'quote',
          label: t('share.copyQuote'),
          hint: t('share.copyQuoteHint'),
          run: () => copy(quote(shell, item)),
        },
        {
          id: 'link',
          icon: 'link',
          label: t('share.copyLink'),
          hint: t('share.copyLinkHint'),
          run: async () => copy(await postLinkClient.resolveCanonicalPostUrl(communityId, channelId, messageId)),
        },
      ]}
    />
  );
}

function quote(shell: Shell, { body, authorId, communityId, channelId }: MentionFeedItem): string {
  const { communities } = shell.use(visibleMentionContexts).getSnapshot();
  const community = communities.find(({ id }) => id === communityId);
  const channel = community && findWorkspaceChannel(community, channelId);
  const authorName = findPerson(shell, authorId)?.displayName;
  return buildMentionQuote(body, { authorName, communityName: community?.name, channelName: channel?.name });
}

async function copy(text: string): Promise<boolean> {
  const answer = await clipboardService.copyText(text);
  if (!answer.ok) pushFailure(answer.error);
  return answer.ok;
}
