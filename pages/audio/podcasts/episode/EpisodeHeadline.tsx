import { Button } from '#ui/controls/Button.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { useSaving } from '../../catalogue/useSaving.ts';
import { AudioHeadline } from '../../frame/AudioHeadline.tsx';
import { EpisodeFacts } from '../parts/EpisodeFacts.tsx';
import { isPlayable } from '../parts/isPlayable.ts';
import { PlayEpisode } from '../parts/PlayEpisode.tsx';
import { podcastText } from '../parts/podcastText.ts';
import type { EpisodeProps } from './PodcastEpisodeDetail.tsx';
import { useEpisodeMenu } from './useEpisodeMenu.ts';

/** What an episode is called, who made it, and what one does with it. */
export function EpisodeHeadline({ podcast, episode }: EpisodeProps) {
  const { t } = podcastText.useTexts();
  const { title, authorUserId, hostUserId, isSavedByCurrentUser: isSaved } = episode;
  const save = useSaving('podcast_episode', podcast.episodes, t('episode.saveFailed'));
  const menu = useEpisodeMenu(podcast, episode);
  const all = podcast.episodes.state === 'there' ? podcast.episodes.data : [episode];
  return (
    <AudioHeadline
      audio={episode}
      hostId={hostUserId ?? authorUserId}
      unknownHost={t('episode.creator')}
      facts={<EpisodeFacts episode={episode} progress={podcast.progress.of(episode.id)} isOpen />}
    >
      {isPlayable(episode) && <PlayEpisode episode={episode} queue={all} />}
      {episode.status === 'published' && (
        <Button
          kind={isSaved ? 'soft' : 'default'}
          icon="bookmark"
          aria-pressed={isSaved}
          onClick={() => save(episode)}
        >
          {t(isSaved ? 'episode.saved' : 'episode.save')}
        </Button>
      )}
      <MenuButton icon="more" label={t('episode.options', { title })} items={menu} />
    </AudioHeadline>
  );
}
