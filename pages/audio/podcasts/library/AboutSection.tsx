import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { podcastText } from '../parts/podcastText.ts';
import { HostList } from './HostList.tsx';

export function AboutSection({ podcast: { community, library } }: { podcast: Podcast }) {
  const { t } = podcastText.useTexts();
  return (
    <WhenLoaded loaded={library}>
      {({ about }) => (
        <>
          <p className="audio-podcast-about">
            {renderLinkedText(about || community.description?.trim() || t('about.empty'))}
          </p>
          <section>
            <GroupHeading>{t('section.hosts')}</GroupHeading>
            <HostList community={community} />
          </section>
        </>
      )}
    </WhenLoaded>
  );
}
