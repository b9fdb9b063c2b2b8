import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { getCommunityAccess } from '#communities/rules/communityAccess.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { isCreator, type Podcast } from '../parts/podcast.ts';
import { podcastText } from '../parts/podcastText.ts';

export function AboutSection({ podcast: { community, library, episodes: all } }: { podcast: Podcast }) {
  const { t } = podcastText.useTexts();
  const episodes = all.state === 'there' ? all.data.filter(({ status }) => status === 'published').length : undefined;
  const creators = community.members.filter(({ userId }) => isCreator(getCommunityAccess(userId, community))).length;
  return (
    <WhenLoaded loaded={library}>
      {({ about, series }) => (
        <>
          <p className="audio-about">{renderLinkedText(about || community.description?.trim() || t('about.empty'))}</p>
          {episodes !== undefined && (
            <p className="audio-hint">{t('about.counts', { episodes, series: series.length, creators })}</p>
          )}
        </>
      )}
    </WhenLoaded>
  );
}
