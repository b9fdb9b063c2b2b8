import { readingPlace } from '#feed/items/readingPlace.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { audioDataSource } from '../catalogue/audioDataSource.ts';
import type { AudioItemType } from '../catalogue/audioRecords.ts';
import { isEpisode } from '../catalogue/isEpisode.ts';
import { listenToRadio, playEpisode } from '../player/playAudio.ts';
import { audioReactions } from '../reactions/audioReactions.ts';
import type { AudioFeedItem } from './audioFeedItem.ts';
import { audioFeedReadStates } from './audioFeedReadStates.ts';
import { heardAtHome } from './heardAtHome.ts';

/** What people use who only want to say that they like it. */
export const usualReaction = '🔥';

const typeOf = ({ audio }: AudioFeedItem): AudioItemType => (isEpisode(audio) ? 'podcast_episode' : 'radio_session');

export const toggleSaved = ({ use }: Shell, heard: AudioFeedItem): Promise<void> => {
  const isSaved = !heard.isSaved;
  return use(heardAtHome).wish(
    heard.id,
    { isSaved },
    audioDataSource.setAudioItemSaved(typeOf(heard), heard.audio.id, isSaved),
  );
};

export async function markRead({ use }: Shell, heard: AudioFeedItem): Promise<void> {
  if (!heard.isUnread) return;
  const request = audioFeedReadStates.markRead(typeOf(heard), heard.audio.id);
  await use(heardAtHome).wish(heard.id, { isUnread: false }, request);
}

/** Whoever comes back reads on at the card. */
export function openHeard(shell: Shell, heard: AudioFeedItem): void {
  const { id, communityId } = heard.audio;
  shell.use(readingPlace).remember(heard.id);
  void markRead(shell, heard);
  void openDeepLink(
    shell,
    isEpisode(heard.audio)
      ? { type: 'podcast', communityId, episodeId: id }
      : { type: 'radio', communityId, sessionId: id },
  );
}

/** Other episodes of the podcast follow. */
export function playHeard(shell: Shell, heard: AudioFeedItem): Promise<void> {
  void markRead(shell, heard);
  const { audio, communityId } = heard;
  if (!isEpisode(audio)) return listenToRadio(shell, audio);
  const around = shell
    .use(heardAtHome)
    .getSnapshot()
    .map(one => one.audio);
  return playEpisode(
    shell,
    audio,
    around.filter(isEpisode).filter(one => one.communityId === communityId),
  );
}

export async function toggleReaction({ use }: Shell, heard: AudioFeedItem): Promise<void> {
  const { id, reactionSummary } = heard.audio;
  const isGiven = reactionSummary.some(one => one.emoji === usualReaction && one.reactedByCurrentUser);
  const answer = await audioReactions.react(typeOf(heard), id, usualReaction, !isGiven);
  if (answer.ok) await use(heardAtHome).read();
  else pushFailure(answer.error);
}
