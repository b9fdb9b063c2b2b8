import { MessageText } from '#chat/body/MessageText.tsx';
import { EntryHeader } from '#feed/card/EntryHeader.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { AudioCover } from '../frame/AudioCover.tsx';
import { audioPlayerText } from '../player/audioPlayerText.ts';
import type { AudioFeedItem } from './audioFeedItem.ts';
import { HeardAction } from './card/HeardAction.tsx';
import { HeardAnswers } from './card/HeardAnswers.tsx';
import { HeardFacts } from './card/HeardFacts.tsx';
import { useHeardMenu } from './card/useHeardMenu.ts';
import { markRead, openHeard, toggleSaved } from './heardActions.ts';
import { heardAtHome } from './heardAtHome.ts';
import './AudioFeedCard.css';

/** A broadcast or an episode among the posts of home. */
export function AudioFeedCard({ id }: { id: string }) {
  const heard = useShellValue(
    ({ use }) => use(heardAtHome),
    all => all.find(one => one.id === id),
  );
  return heard && <Card heard={heard} />;
}

function Card({ heard }: { heard: AudioFeedItem }) {
  const { t } = audioPlayerText.useTexts();
  const shell = useShell();
  const { audio, mention } = heard;
  const menu = useHeardMenu(heard);
  return (
    <article className="feed-card audio-feed-card ui-voiced" data-arrow-stop>
      <EntryHeader
        entry={heard}
        onSave={() => void toggleSaved(shell, heard)}
        onRead={() => void markRead(shell, heard)}
        menu={menu}
      />
      <div className="feed-card-body">
        {mention && (
          <div className="audio-heard-mention">
            <small>
              <Icon name="at" size="sm" /> {t(`home.named.${mention.source}`)}
            </small>
            <MessageText body={mention.body} currentUserId={shell.userId} communityId={heard.communityId} />
          </div>
        )}
        <div className="audio-heard">
          <AudioCover audio={audio} />
          <div>
            <HeardFacts audio={audio} />
            <h3>
              <button type="button" onClick={() => openHeard(shell, heard)}>
                {audio.title}
              </button>
            </h3>
            {audio.description && <p>{audio.description}</p>}
          </div>
          <HeardAction heard={heard} />
        </div>
      </div>
      <HeardAnswers heard={heard} />
    </article>
  );
}
