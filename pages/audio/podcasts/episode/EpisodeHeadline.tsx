import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pointBeside } from '#shell/notices/eventPoint.ts';
import { Button } from '#ui/controls/Button.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { EpisodeCover } from '../parts/EpisodeCover.tsx';
import { EpisodeFacts } from '../parts/EpisodeFacts.tsx';
import { isPlayable } from '../parts/isPlayable.ts';
import { PlayEpisode } from '../parts/PlayEpisode.tsx';
import { podcastText } from '../parts/podcastText.ts';
import { useSaving } from '../parts/useSaving.ts';
import type { EpisodeProps } from './EpisodePage.tsx';
import { useEpisodeMenu } from './useEpisodeMenu.ts';
import './EpisodeHeadline.css';

/** What an episode is called, who made it, and what one does with it. */
export function EpisodeHeadline({ podcast, episode }: EpisodeProps) {
  const { t } = podcastText.useTexts();
  const shell = useShell();
  const { title, authorUserId, hostUserId, isSavedByCurrentUser: isSaved } = episode;
  const progress = podcast.progress.of(episode.id);
  const host = findPerson(shell, hostUserId ?? authorUserId);
  const save = useSaving(podcast);
  const menu = useEpisodeMenu(podcast, episode);
  const all = podcast.episodes.state === 'there' ? podcast.episodes.data : [episode];
  return (
    <header className="audio-episode-headline">
      <EpisodeCover episode={episode} large />
      <div>
        <h2>{title}</h2>
        {host && (
          <Button kind="quiet" size="s" onClick={event => shell.overlays.openProfile(host, pointBeside(event))}>
            <MemberAvatar member={host} size={24} imageAlt="" />
            {host.displayName}
          </Button>
        )}
        <EpisodeFacts episode={episode} progress={progress} />
        <footer>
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
        </footer>
      </div>
    </header>
  );
}
