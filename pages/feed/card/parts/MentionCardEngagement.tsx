import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { EmojiPicker } from '#chat/emoji/EmojiPicker.tsx';
import { ExpressionGlyph } from '#chat/emoji/ExpressionGlyph.tsx';
import { joinCommunityDialog } from '#communities/menus/menuServices.ts';
import { getChannelRights } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { moveInToolbar } from '#ui/layout/moveInToolbar.ts';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { keepWriting } from '#ui/surroundings/keepWriting.ts';
import { CommentComposer } from '../../comments/CommentComposer.tsx';
import { commentDrafts } from '../../comments/commentDrafts.ts';
import { MentionCommentPreviews } from '../../comments/MentionCommentPreviews.tsx';
import type { MentionFeedItem } from '../../items/mentionFeedItem.ts';
import { EngagementPeopleSummary } from '../../people/EngagementPeopleSummary.tsx';
import { feedEngagementPeople } from '../../people/feedEngagementPeople.ts';
import { SharePost } from '../../sharing/SharePost.tsx';
import { openInChannel, toggleFeedReaction } from '../feedActions.ts';
import { useFeedPlace } from '../useFeedPlace.ts';

/** What others make of a post, and the ways to join in. */
export function MentionCardEngagement({ item }: { item: MentionFeedItem }) {
  const { t } = useTranslation('feed');
  const shell = useShell();
  const { messageId, communityId, reactions, commentCount, viewCount } = item;
  const opener = useRef<HTMLButtonElement>(null);
  const [isPicking, setPicking] = useState(false);
  const [isWriting, setWriting] = useState(false);
  const commentField = useRef<HTMLInputElement>(null);
  const hasDraft = shell.use(commentDrafts).get(messageId) !== undefined;

  const { community, channel } = useFeedPlace(item);
  // Posts also come from communities that the reader isn't in. Until their rights are known nobody is kept from it.
  const access = community && getCommunityAccess(shell.userId, community);
  const canReact = !access || !channel || getChannelRights(access, channel).canReact;
  // Whoever only reads along is shown how to join.
  const joining = !canReact && access?.canJoin ? shell.use(joinCommunityDialog) : null;
  function react() {
    if (canReact) setPicking(!isPicking);
    else if (joining) shell.dialogs.open(joining, { communityId });
  }

  function comment() {
    flushSync(() => setWriting(true));
    commentField.current?.focus();
  }

  const total = reactions.reduce((sum, reaction) => sum + reaction.count, 0);
  const own = reactions.find(reaction => reaction.reactedByCurrentUser);
  const people = shell.use(feedEngagementPeople);
  const known = useStoreValue(people, all => all.get(messageId));
  const engagement = total + commentCount > 0 ? JSON.stringify([reactions, commentCount]) : undefined;
  useEffect(() => {
    if (engagement) people.look(messageId, engagement);
  }, [people, messageId, engagement]);
  useRetryWhenBack(() => engagement && people.look(messageId, engagement));

  const reactionLabel = total ? t('list.reactionCount', { count: total }) : t('card.react');
  const commentLabel = commentCount ? t('card.commentCount', { count: commentCount }) : t('card.comment');
  return (
    <footer className="feed-card-footer">
      <div role="toolbar" aria-label={t('card.actions')} onKeyDown={moveInToolbar}>
        <Button
          ref={opener}
          kind="quiet"
          size="s"
          aria-label={t('card.react')}
          aria-description={total ? reactionLabel : undefined}
          aria-pressed={own !== undefined}
          data-tooltip={reactionLabel}
          // Not disabled: how others react is there for whoever comes by keys, too.
          aria-disabled={!canReact && !joining}
          onMouseDown={keepWriting}
          onClick={react}
        >
          {own ? <ExpressionGlyph communityId={communityId} text={own.emoji} /> : <Icon name="thumbsUp" size={16} />}
          <EngagementPeopleSummary people={known?.reaction ?? []} total={total} />
        </Button>
        <Button
          kind="quiet"
          size="s"
          icon="chatCircleDots"
          aria-label={t('card.comment')}
          aria-description={commentCount ? commentLabel : undefined}
          data-tooltip={commentLabel}
          onClick={comment}
        >
          <EngagementPeopleSummary people={known?.comment ?? []} total={commentCount} />
        </Button>
        <SharePost item={item} />
        <Quiet>
          {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields */}
          <span role="group" className="feed-card-figures" aria-label={t('card.engagement')}>
            <span className="feed-card-views" data-tooltip={t('home.views', { count: viewCount })}>
              <Icon name="eye" size="sm" /> <Heard instead={viewCount}>{t('home.views', { count: viewCount })}</Heard>
            </span>
            <Button kind="quiet" size="s" onClick={() => openInChannel(shell, item)}>
              {t('card.openChannel')}
            </Button>
          </span>
        </Quiet>
      </div>
      {isPicking && (
        <EmojiPicker
          mode="reaction"
          align="start"
          label={t('card.react')}
          communityId={communityId}
          triggerRef={opener}
          onClose={() => setPicking(false)}
          onSelect={emoji => {
            void toggleFeedReaction(shell, item, emoji);
            setPicking(false);
          }}
        />
      )}
      <MentionCommentPreviews item={item} />
      {(isWriting || hasDraft) && <CommentComposer item={item} field={commentField} />}
    </footer>
  );
}
