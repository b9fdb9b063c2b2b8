import { ReportQueue } from '#communities/reports/ReportQueue.tsx';
import type { SafetyReport } from '#communities/reports/safetyReport.ts';
import { hasCommunityPermission } from '#communities/rules/communityPermissions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import type { PodcastEpisode } from '../../catalogue/audioRecords.ts';
import { EpisodeFacts } from '../parts/EpisodeFacts.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { openEpisode } from '../parts/podcastPlace.ts';
import { podcastText } from '../parts/podcastText.ts';
import { moderationDialog } from './moderationDialog.ts';

/** What listeners have reported, and what is out. */
export function PodcastModerationPanel({ podcast }: { podcast: Podcast }) {
  const { t } = podcastText.useTexts();
  const shell = useShell();
  const { community, access, rights, episodes, progress } = podcast;
  const published = episodes.state === 'there' ? episodes.data.filter(({ status }) => status === 'published') : [];

  const listActs = ({ id, title }: PodcastEpisode) =>
    (['unpublish', 'archive'] as const).map(kind => ({
      icon: kind === 'archive' ? ('storage' as const) : ('reply' as const),
      label: t(`moderation.${kind}`),
      onSelect: () =>
        void shell.dialogs.open(moderationDialog, { act: { kind, id }, label: title, onDone: () => episodes.reload() }),
    }));
  const isShown = ({ targetType }: SafetyReport) => {
    if (targetType === 'podcast_episode') return rights.moderatesEpisodes;
    if (targetType === 'podcast_comment') return rights.moderatesComments;
    return hasCommunityPermission(access, 'moderateMessages');
  };
  return (
    <>
      {/* What was reported opens here. */}
      <ReportQueue communityId={community.id} isShown={isShown} onLeave={() => {}} />
      {rights.moderatesEpisodes && (
        <section>
          <GroupHeading count={published.length || undefined} hint={t('moderation.publishedHint')}>
            {t('moderation.published')}
          </GroupHeading>
          <WhenLoaded loaded={episodes}>
            {() => {
              if (!published.length) return <p className="audio-hint">{t('episodes.empty')}</p>;
              return (
                <ul>
                  {published.map(episode => (
                    <li key={episode.id}>
                      <ListRow
                        title={
                          <button type="button" onClick={() => void openEpisode(shell, episode)}>
                            {episode.title}
                          </button>
                        }
                        detail={<EpisodeFacts episode={episode} progress={progress.of(episode.id)} />}
                        end={
                          <MenuButton
                            icon="more"
                            label={t('episode.options', { title: episode.title })}
                            items={listActs(episode)}
                          />
                        }
                      />
                    </li>
                  ))}
                </ul>
              );
            }}
          </WhenLoaded>
        </section>
      )}
    </>
  );
}
