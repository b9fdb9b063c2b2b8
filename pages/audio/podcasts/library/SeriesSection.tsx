import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { podcastText } from '../parts/podcastText.ts';
import { WhenInLibrary } from '../parts/WhenInLibrary.tsx';
import { EpisodeList } from './EpisodeList.tsx';
import { SeriesMenu } from './SeriesMenu.tsx';

/** Each series with its episodes. */
export function SeriesSection({ podcast }: { podcast: Podcast }) {
  const { t } = podcastText.useTexts();
  const { episodes, library, rights } = podcast;
  return (
    <WhenInLibrary loaded={library}>
      {({ series }) =>
        series.length ? (
          <WhenInLibrary loaded={episodes}>
            {all =>
              series.map(one => {
                const { id, title, description } = one;
                const own = all.filter(({ seriesId, status }) => seriesId === id && status === 'published');
                return (
                  <section key={id}>
                    <GroupHeading
                      count={t('series.count', { count: own.length })}
                      hint={description}
                      action={rights.managesSeries && <SeriesMenu podcast={podcast} series={one} />}
                    >
                      {title}
                    </GroupHeading>
                    {own.length ? (
                      <EpisodeList podcast={podcast} episodes={own} />
                    ) : (
                      <p className="audio-hint">{t('series.noEpisodes')}</p>
                    )}
                  </section>
                );
              })
            }
          </WhenInLibrary>
        ) : (
          <EmptyRoom scene="shelf" title={t('series.empty')} text={t('series.emptyHint')} />
        )
      }
    </WhenInLibrary>
  );
}
