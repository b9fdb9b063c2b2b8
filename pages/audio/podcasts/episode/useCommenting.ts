import { messageModerationFilterService } from '#chat/messages/messageModerationFilterService.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import type { CommentDraft } from '#feed/comments/commentDrafts.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { PodcastComment, PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { podcastText } from '../parts/podcastText.ts';
import { podcastService } from '../podcastService.ts';

interface Comments {
  update(change: (all: readonly PodcastComment[]) => readonly PodcastComment[]): void;
  /** Whatever was refused may be about an episode that is no longer out. */
  onRefused(): void;
}

/** What people do with their own comments. Each answers whether it is done; otherwise the person has been told why. */
export function useCommenting({ id, communityId }: PodcastEpisode, { update, onRefused }: Comments) {
  const { t } = podcastText.useTexts();
  const filter = useShell().use(messageModerationFilterService);
  const scope = `podcast:${id}`;

  function tell(error: ServiceError) {
    pushFailure(error);
    onRefused();
  }

  function isLetThrough(body: string): boolean {
    const verdict = filter.checkMessage(communityId, body, scope);
    if (!verdict.allowed) pushToast(verdict.reason ?? t('comments.blocked'), 'error');
    return verdict.allowed;
  }
  return {
    async write({ text, clientMessageId }: CommentDraft): Promise<boolean> {
      if (!isLetThrough(text)) return false;
      const answer = await podcastService.commentOnPodcastEpisode(clientMessageId, id, text);
      if (!answer.ok) tell(answer.error);
      else {
        filter.recordMessageSent(communityId, scope);
        update(all => [answer.data, ...all.filter(one => one.id !== answer.data.id)]);
      }
      return answer.ok;
    },
    async change(comment: PodcastComment, body: string): Promise<boolean> {
      if (!isLetThrough(body)) return false;
      const answer = await podcastService.editPodcastComment(comment.id, body);
      if (!answer.ok) tell(answer.error);
      else update(all => all.map(one => (one.id === comment.id ? answer.data : one)));
      return answer.ok;
    },
    async remove(comment: PodcastComment): Promise<boolean> {
      const answer = await podcastService.deletePodcastComment(comment.id);
      if (!answer.ok) tell(answer.error);
      else update(all => all.filter(one => one.id !== comment.id));
      return answer.ok;
    },
  };
}
