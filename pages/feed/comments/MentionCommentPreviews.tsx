import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenFailed } from '#shell/notices/WhenFailed.tsx';
import { Button } from '#ui/controls/Button.tsx';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';
import { feedCommentService } from './feedCommentService.ts';
import { MentionCommentItem } from './MentionCommentItem.tsx';
import './MentionCommentPreviews.css';

/** What people say below a post: the latest two, and all of it on demand. */
export function MentionCommentPreviews({ item }: { item: MentionFeedItem }) {
  const { t } = useTranslation('feed');
  const { messageId, communityId, commentCount, commentPreview } = item;
  const [isOpen, setOpen] = useState(false);
  const [newest] = commentPreview;
  const all = useLoaded(isOpen ? messageId : undefined, () => feedCommentService.listFeedComments(messageId));
  useReloadAfter(`${commentCount} ${newest?.id}`, all.reload);
  const blocked = useStoreValue(useShell().use(blockedUserIds));
  const known = isOpen && all.state === 'there' ? all.data : commentPreview;
  const shown = known.filter(comment => !blocked.includes(comment.authorId));
  const hidden = commentCount - commentPreview.length;
  // Below those of whom the person wants to hear nothing there may be others.
  if (!shown.length && hidden <= 0) return null;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms
    <div role="group" className="feed-comments" aria-label={t(isOpen ? 'card.comments' : 'card.recentComments')}>
      {shown.length > 0 && (
        <ul>
          {shown.map(comment => (
            <MentionCommentItem key={comment.id} comment={comment} communityId={communityId} />
          ))}
        </ul>
      )}
      {isOpen && <WhenFailed loaded={all} />}
      {hidden > 0 && (
        <Button kind="quiet" size="s" busy={isOpen && all.state === 'waiting'} onClick={() => setOpen(!isOpen)}>
          {isOpen ? t('card.showLess') : t('card.showMoreComments', { count: hidden })}
        </Button>
      )}
    </div>
  );
}
