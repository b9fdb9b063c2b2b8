import { serverClock } from '#core/backend/serverClock.ts';
import { type FeedEntry, type OtherEntry, timeOf } from '#feed/items/feedEntry.ts';
import type { Audible } from '../catalogue/audioDataSource.ts';
import { isEpisode } from '../catalogue/isEpisode.ts';
import type { PodcastMention } from './podcastMentions.ts';

/** A broadcast or an episode, as home tells of it. */
export interface AudioFeedItem extends FeedEntry, Pick<OtherEntry, 'kind'> {
  readonly audio: Audible;
  readonly mention: PodcastMention | undefined;
}

/** What is older is new to nobody, or whoever joins a podcast would have its whole past to read. In milliseconds. */
const newsAge = 30 * 86_400_000;

interface Facts {
  /** Whose home it is. */
  readonly userId: string;
  readonly isRead: boolean;
  readonly mention: PodcastMention | undefined;
}

/** Whoever is named hears of it when that happens, however old the episode is. */
export function toAudioFeedItem(audio: Audible, { userId, isRead, mention }: Facts): AudioFeedItem {
  const { id, communityId, isSavedByCurrentUser: isSaved } = audio;
  const told = mention ?? tell(audio);
  return {
    id: `feed-${id}`,
    kind: isEpisode(audio) ? 'podcast' : 'radio',
    communityId,
    isSaved,
    audio,
    mention,
    authorId: told.authorId,
    mentionedUserIds: [],
    createdAt: told.createdAt,
    isUnread: !isRead && told.authorId !== userId && serverClock.now() - timeOf(told) < newsAge,
  };
}

function tell(audio: Audible): Pick<AudioFeedItem, 'authorId' | 'createdAt'> {
  if (isEpisode(audio)) return { authorId: audio.authorUserId, createdAt: audio.publishedAt };
  const { hostUserId: authorId, endedAt, actualStartedAt, createdAt } = audio;
  // By its beginning, what is planned would stand above everything else until then.
  return { authorId, createdAt: endedAt ?? actualStartedAt ?? createdAt };
}
