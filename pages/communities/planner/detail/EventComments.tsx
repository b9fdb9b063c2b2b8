import { type KeyboardEvent, type SubmitEvent, use, useState } from 'react';
import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { commentDrafts } from '#feed/comments/commentDrafts.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useUnblocked } from '#people/relations/useUnblocked.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { sanitizeEventText } from '../../events/eventInput.ts';
import { eventService } from '../../events/eventService.ts';
import { usePeople } from './usePeople.ts';
import './EventComments.css';

const longestComment = 2_000;

interface EventCommentsProps {
  event: CommunityEvent;
  /** Another whenever something about events has changed. */
  news: number;
}

/** What people say about an event. What was typed stays until it is stored, also for whoever looks elsewhere meanwhile. */
export function EventComments({ event, news }: EventCommentsProps) {
  const { t } = useTranslation('events');
  const comments = useLoaded(event.id, () => eventService.listComments(event.id));
  useReloadAfter(news, comments.reload);
  const shown = useUnblocked(comments);
  const findPerson = usePeople(comments.state === 'there' ? comments.data.map(({ authorId }) => authorId) : []);
  const drafts = useShell().use(commentDrafts);
  const readDraft = () => drafts.get(event.id)?.text ?? '';
  const [draft, setDraft] = useState(readDraft);
  const [isBusy, setBusy] = useState(false);
  // Markup isn't stored, and nothing else would be left of it.
  const isWritten = sanitizeEventText(draft, longestComment) !== '';

  function write(text: string) {
    setDraft(text);
    drafts.write(event.id, text);
  }
  async function post(submission: SubmitEvent | KeyboardEvent) {
    submission.preventDefault();
    if (isBusy || !isWritten) return;
    setBusy(true);
    const answer = await eventService.addComment(event.id, draft);
    setBusy(false);
    if (!answer.ok) return pushFailure(answer.error);
    // Whoever writes on has begun the next one.
    const now = readDraft();
    write(now.startsWith(draft) ? now.slice(draft.length) : now);
    // News of it may have been quicker.
    comments.update(all => [...all.filter(({ id }) => id !== answer.data.id), answer.data]);
  }
  return (
    <section className="communities-event-comments" aria-label={t('detail.commentsAria')}>
      <h3 aria-level={3 - use(HeadingLift)}>{t('detail.comments')}</h3>
      <WhenLoaded loaded={shown} empty={<p>{t('detail.noComments')}</p>}>
        {all => (
          <ol>
            {all.map(({ id, authorId, content, createdAt }) => {
              const person = findPerson(authorId);
              const name = person?.displayName ?? authorId.slice(0, 8);
              return (
                <li key={id}>
                  <MemberAvatar member={person} userId={authorId} label={name} size={28} imageAlt="" />
                  <span>
                    <b>{name}</b>
                    <time dateTime={createdAt}>{dateTimeService.formatMessageTime(createdAt)}</time>
                  </span>
                  <p>{renderLinkedText(content)}</p>
                </li>
              );
            })}
          </ol>
        )}
      </WhenLoaded>
      {event.chatEnabled && (
        <form onSubmit={submission => void post(submission)}>
          <TextArea
            aria-label={t('detail.addComment')}
            placeholder={t('detail.addComment')}
            value={draft}
            onChange={write}
            maxLength={longestComment}
            onKeyDown={key => {
              if (key.key === 'Enter' && !key.shiftKey && !key.nativeEvent.isComposing) void post(key);
            }}
          />
          <IconButton type="submit" icon="send" label={t('detail.post')} disabled={isBusy || !isWritten} />
        </form>
      )}
    </section>
  );
}
