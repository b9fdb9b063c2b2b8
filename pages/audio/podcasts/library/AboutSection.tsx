import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { isCreator, type Podcast } from '../parts/podcast.ts';
import { podcastText } from '../parts/podcastText.ts';
import { WhenInLibrary } from '../parts/WhenInLibrary.tsx';

export function AboutSection({ podcast: { community, library, rights, episodes: all } }: { podcast: Podcast }) {
  const { t } = podcastText.useTexts();
  const episodes = all.state === 'there' ? all.data.filter(({ status }) => status === 'published').length : undefined;
  const access = rights.publishes ? 'about.publisher' : rights.edits ? 'about.editor' : 'about.listener';
  const creators = community.members.filter(({ userId }) => isCreator(getCommunityAccess(userId, community))).length;
  return (
    <WhenInLibrary loaded={library}>
      {({ about, series }) => (
        <>
          <p className="audio-about">{renderLinkedText(about || community.description?.trim() || t('about.empty'))}</p>
          {episodes !== undefined && (
            <p className="audio-hint">{t('about.counts', { episodes, series: series.length, creators })}</p>
          )}
          <p className="audio-hint">{t(access)}</p>
        </>
      )}
    </WhenInLibrary>
  );
}
