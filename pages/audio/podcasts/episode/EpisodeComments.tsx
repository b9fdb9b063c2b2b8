import { type KeyboardEvent, type SubmitEvent, useEffect, useState } from 'react';
import { findOwnRules } from '#communities/records/communityTypeSettings.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { commentDrafts } from '#feed/comments/commentDrafts.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useAuthors } from '#people/members/useAuthors.ts';
import { useUnblocked } from '#people/relations/useUnblocked.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { audioDataSource } from '../../catalogue/audioDataSource.ts';
import type { PodcastComment } from '../../catalogue/audioRecords.ts';
import { podcastText } from '../parts/podcastText.ts';
import { longestComment, mostComments, podcastService } from '../podcastService.ts';
import { EpisodeComment } from './EpisodeComment.tsx';
import type { EpisodeProps } from './PodcastEpisodeDetail.tsx';
import { useCommenting } from './useCommenting.ts';
import './EpisodeComments.css';

const nothing: readonly PodcastComment[] = [];

/** Whoever is changing their comments keeps their words while somebody removes one. */
function withEdited(
  shown: Loaded<readonly PodcastComment[]>,
  edited: readonly PodcastComment[],
): Loaded<readonly PodcastComment[]> {
  if (shown.state !== 'there') return shown;
  const removed = edited.filter(({ id }) => shown.data.every(one => one.id !== id));
  const newestFirst = (one: PodcastComment, other: PodcastComment) =>
    Date.parse(other.createdAt) - Date.parse(one.createdAt);
  return removed.length ? { ...shown, data: [...shown.data, ...removed].sort(newestFirst) } : shown;
}

/** What listeners say about an episode, the newest first. What was typed stays until it is stored. */
export function EpisodeComments({ podcast, episode }: EpisodeProps) {
  const { t, locale } = podcastText.useTexts();
  const { t: tFeed } = useTranslation('feed');
  const { id, status, commentCount } = episode;
  const comments = useLoaded(id, () => podcastService.listComments(id));
  const { reload } = comments;
  useEffect(() => audioDataSource.subscribe('podcast', reload), [reload]);
  const [edited, setEdited] = useState(nothing);
  const shown = withEdited(useUnblocked(comments), edited);
  const said = shown.state === 'there' ? shown.data : nothing;
  const { members } = useAuthors(
    podcast.community,
    said.flatMap(({ authorId }) => (authorId ? { authorId } : [])),
  );
  const { write, change, remove } = useCommenting(episode, {
    update: comments.update,
    onRefused: podcast.episodes.reload,
  });
  const drafts = useShell().use(commentDrafts);
  const [text, setText] = useState(() => drafts.get(id)?.text ?? '');
  const [isBusy, setBusy] = useState(false);

  function type(next: string) {
    drafts.write(id, next);
    setText(next);
  }
  async function post(event: SubmitEvent | KeyboardEvent) {
    event.preventDefault();
    const sent = drafts.get(id);
    if (isBusy || !sent) return;
    setBusy(true);
    const isStored = await write(sent);
    setBusy(false);
    // Whoever writes on has begun the next one.
    const { text: now = '' } = drafts.get(id) ?? {};
    if (isStored && now.startsWith(sent.text)) type(now.slice(sent.text.length));
  }
  const { library, rights } = podcast;
  const takesComments = library.state !== 'there' || library.data.takesComments;
  const isOpen = status === 'published' && takesComments;
  const isOffered = isOpen && rights.comments;
  const rules = isOffered && findOwnRules(podcast.community.typeSettings);
  const read = comments.state === 'there' ? comments.data.length : 0;
  const older = read < mostComments ? 0 : commentCount - read;
  const count = shown.state === 'there' ? said.length + Math.max(0, older) : commentCount;
  return (
    <section className="audio-comments" aria-label={t('comments.title')}>
      <GroupHeading>{tFeed('card.commentCount', { count })}</GroupHeading>
      {isOffered && (
        <form onSubmit={event => void post(event)}>
          <TextArea
            aria-label={t('comments.add')}
            placeholder={t('comments.add')}
            value={text}
            onChange={type}
            maxLength={longestComment}
            onKeyDown={key => {
              if (key.key === 'Enter' && !key.shiftKey && !key.nativeEvent.isComposing) void post(key);
            }}
          />
          {text && <small>{writeUsed(text.length, longestComment, locale)}</small>}
          <IconButton type="submit" icon="send" label={t('comments.send')} disabled={isBusy || !text.trim()} />
        </form>
      )}
      {rules && <p dir="auto">{rules}</p>}
      {status !== 'published' && <p>{t('comments.readOnly')}</p>}
      {status === 'published' && !takesComments && <p>{t('comments.closed')}</p>}
      <WhenLoaded loaded={shown} empty={isOpen && <p>{t('comments.empty')}</p>}>
        {all => (
          <ol>
            {all.map(comment => (
              <EpisodeComment
                key={comment.id}
                podcast={podcast}
                episode={episode}
                comment={comment}
                author={members.find(({ userId }) => userId === comment.authorId)}
                isEditing={edited.some(({ id }) => id === comment.id)}
                onEdit={isBegun =>
                  setEdited(last => (isBegun ? [...last, comment] : last.filter(({ id }) => id !== comment.id)))
                }
                onChange={change}
                onRemove={remove}
              />
            ))}
          </ol>
        )}
      </WhenLoaded>
      {older > 0 && <p>{t('comments.more', { count: older })}</p>}
    </section>
  );
}
