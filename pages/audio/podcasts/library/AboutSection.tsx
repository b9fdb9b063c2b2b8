import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { HostList } from '../../frame/HostList.tsx';
import { getPodcastRights, type Podcast } from '../parts/podcast.ts';
import { podcastText } from '../parts/podcastText.ts';

export function AboutSection({ podcast: { community, library } }: { podcast: Podcast }) {
  const { t } = podcastText.useTexts();
  return (
    <WhenLoaded loaded={library}>
      {({ about }) => (
        <>
          <p className="audio-about">{renderLinkedText(about || community.description?.trim() || t('about.empty'))}</p>
          <section>
            <GroupHeading>{t('section.hosts')}</GroupHeading>
            <HostList community={community} isHost={access => getPodcastRights(access).edits} />
          </section>
        </>
      )}
    </WhenLoaded>
  );
}
