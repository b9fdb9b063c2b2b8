import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { AudioChat } from '../../frame/AudioChat.tsx';
import type { Podcast } from '../parts/podcast.ts';
import { podcastText } from '../parts/podcastText.ts';

/** Where the listeners of a podcast talk to each other. */
export function DiscussionPage({ podcast: { community, access, discussion, nameOf } }: { podcast: Podcast }) {
  const { t } = podcastText.useTexts();
  const title = nameOf('listenerDiscussion') ?? t('section.listenerDiscussion');
  return (
    <Page label={title} aria-busy={!discussion}>
      <PageHeader title={title} subtitle={t('discussion.hint')} />
      {discussion && <AudioChat community={community} access={access} chat={discussion} />}
    </Page>
  );
}
