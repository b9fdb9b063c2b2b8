import { type SubmitEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useLoaded } from '#core/loading/useLoaded.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { commentDrafts } from '#feed/comments/commentDrafts.ts';
import { useUnblocked } from '#people/relations/useUnblocked.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure, useCoreSocialError } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { clipsText } from '../../texts/clipsText.ts';
import { formatClipDate } from '../clipMedia.ts';
import type { ClipComment, ClipItem } from '../clipRecords.ts';
import { clipsService } from '../clipsService.ts';
import { DiscussionFrame } from './DiscussionFrame.tsx';

const longestComment = 500;

interface ClipCommentsProps {
  item: ClipItem;
  onComment: (() => void) | undefined;
  onClose: () => void;
}

/** What people say about a clip, and a line to say something oneself. */
export function ClipComments({ item, onComment, onClose }: ClipCommentsProps) {
  const { t } = clipsText.useTexts();
  const comments = useLoaded(item.id, signal => clipsService.comments(item.id, signal));
  const shown = useUnblocked(comments);
  const count = shown.state === 'there' ? shown.data.length : undefined;
  return (
    <DiscussionFrame title={t('card.comments')} count={count || undefined} onClose={onClose}>
      <ScrollArea>
        <WhenLoaded
          loaded={shown}
          skeleton={<Skeleton shape="message" />}
          empty={<EmptyRoom small scene="bench" title={t('comments.empty')} text={t('comments.emptyText')} />}
        >
          {all => (
            <ul className="clips-comments">
              {all.map(comment => (
                <Comment key={comment.id} comment={comment} />
              ))}
            </ul>
          )}
        </WhenLoaded>
      </ScrollArea>
      <CommentComposer
        key={item.id}
        clipId={item.id}
        onSent={() => {
          comments.reload();
          onComment?.();
        }}
      />
    </DiscussionFrame>
  );
}

function Comment({ comment }: { comment: ClipComment }) {
  const { locale } = clipsText.useTexts();
  const { authorId, authorName, body, createdAt } = comment;
  return (
    <li>
      <MemberAvatar userId={authorId} displayName={authorName} imageAlt="" size={32} />
      <div>
        <strong>{authorName}</strong>
        {createdAt && <time dateTime={createdAt}>{formatClipDate(createdAt, locale)}</time>}
        <p>{body}</p>
      </div>
    </li>
  );
}

function CommentComposer({ clipId, onSent }: { clipId: string; onSent: () => void }) {
  const { t } = clipsText.useTexts();
  const explain = useCoreSocialError();
  const shell = useShell();
  const drafts = shell.use(commentDrafts);
  const form = useRef<HTMLFormElement>(null);
  const [text, setText] = useState(drafts.get(clipId)?.text ?? '');
  const [isSending, setSending] = useState(false);
  const [refusal, setRefusal] = useState<ServiceError>();

  function write(next: string) {
    setText(next);
    setRefusal(undefined);
    drafts.write(clipId, next);
  }
  async function send(event?: SubmitEvent) {
    event?.preventDefault();
    const draft = drafts.get(clipId);
    if (!draft || isSending) return;
    setSending(true);
    const answer = await clipsService.comment(clipId, draft.text.trim(), draft.clientMessageId);
    setSending(false);
    if (!answer.ok) {
      setRefusal(answer.error);
      // Whoever looks at another clip by now doesn't see it here.
      if (!form.current && !shell.hasEnded) pushFailure(answer.error);
      return;
    }
    // Whoever writes on has begun the next one. Their next letter would else bring back what is sent.
    const { text: now = '' } = drafts.get(clipId) ?? {};
    flushSync(() => write(now.startsWith(draft.text) ? now.slice(draft.text.length) : now));
    onSent();
  }
  return (
    <form ref={form} className="clips-comment-composer" onSubmit={event => void send(event)}>
      {refusal && <p role="alert">{explain(refusal)}</p>}
      <TextArea
        value={text}
        onChange={write}
        aria-label={t('comments.write')}
        placeholder={t('comments.write')}
        maxLength={longestComment}
        rows={1}
        onKeyDown={event => {
          if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return;
          event.preventDefault();
          void send();
        }}
      />
      <IconButton type="submit" icon="send" label={t('comments.send')} disabled={!text.trim() || isSending} />
    </form>
  );
}
