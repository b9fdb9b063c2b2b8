import { reportDialog } from '#communities/menus/menuServices.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { audioPlayerService } from '../../player/audioPlayerService.ts';
import { isSameAudio } from '../../player/audioPlayerSnapshot.ts';
import type { Podcast } from '../parts/podcast.ts';
import { editEpisode } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';
import { podcastService } from '../podcastService.ts';

/** What else people do with an episode. */
export function useEpisodeMenu({ rights, progress }: Podcast, episode: PodcastEpisode): () => readonly MenuItem[] {
  const { t } = podcastText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { id, communityId, title, status } = episode;
  const heard = progress.of(id);
  const isListened = heard === 'listened';
  const reporting = shell.use(reportDialog);

  async function mark() {
    // It would go on storing how far the person is.
    const player = shell.use(audioPlayerService);
    if (isSameAudio(player.getSnapshot().item, { type: 'podcast_episode', id })) await player.service?.leave();
    const answer = await podcastService.markPodcastEpisodeListened(episode, !isListened);
    if (answer.ok) progress.note(id, isListened ? 'unplayed' : 'listened');
    else pushFailure(answer.error);
  }
  return () => [
    ...(status === 'published' && heard
      ? [
          {
            icon: isListened ? 'refresh' : 'check',
            label: t(isListened ? 'episode.markUnplayed' : 'episode.markListened'),
            onSelect: mark,
          } as const,
        ]
      : []),
    ...(status === 'published'
      ? [
          {
            icon: 'share',
            label: tCommon('action.share'),
            onSelect: () => copyWithNotice(`zuvan://podcast/${communityId}/episode/${id}`, t('episode.copied')),
          } as const,
        ]
      : []),
    ...(rights.edits
      ? [{ icon: 'edit', label: tCommon('action.edit'), onSelect: () => void editEpisode(shell, episode) } as const]
      : []),
    ...(reporting && !rights.publishes
      ? [
          {
            icon: 'flag',
            label: tCommon('action.report'),
            onSelect: () =>
              void shell.dialogs.open(reporting, {
                target: { communityId, targetType: 'podcast_episode', targetId: id, label: title },
              }),
          } as const,
        ]
      : []),
  ];
}
