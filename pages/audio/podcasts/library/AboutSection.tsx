import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { type CommunityAccess, getCommunityAccess } from '#communities/rules/communityAccess.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { HostList } from '../../frame/HostList.tsx';
import { getPodcastRights, type Podcast } from '../parts/podcast.ts';
import { podcastText } from '../parts/podcastText.ts';

const isCreator = (access: CommunityAccess) => getPodcastRights(access).edits;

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
          <section>
            <GroupHeading>{t('section.hosts')}</GroupHeading>
            <HostList community={community} isHost={isCreator} />
          </section>
        </>
      )}
    </WhenLoaded>
  );
}
