import { EmojiGlyph } from '#chat/emoji/EmojiGlyph.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import type { AudioReaction } from '../../catalogue/audioRecords.ts';
import { podcastText } from '../parts/podcastText.ts';
import { podcastAnswers } from '../podcastAnswers.ts';
import type { EpisodeProps } from './EpisodePage.tsx';
import './EpisodeReactions.css';

/** Offered also before anybody has used them. */
const usual = ['👍', '🔥', '💡', '👏'];

export function EpisodeReactions({ podcast, episode }: EpisodeProps) {
  const { t } = podcastText.useTexts();
  const { id, status, reactionSummary: given } = episode;
  const unused = usual.filter(emoji => given.every(reaction => reaction.emoji !== emoji));
  const all = [...given, ...unused.map(emoji => ({ emoji, count: 0, reactedByCurrentUser: false }))];
  const rank = ({ emoji }: AudioReaction) => (usual.includes(emoji) ? usual.indexOf(emoji) : usual.length);
  const isOffered = podcast.rights.reacts && status === 'published';

  async function toggle({ emoji, reactedByCurrentUser: isGiven }: AudioReaction) {
    const answer = await podcastAnswers.react(id, emoji, !isGiven);
    if (answer.ok) podcast.episodes.reload();
    else pushFailure(answer.error);
  }
  return (
    <div className="audio-episode-reactions">
      {all
        .toSorted((one, other) => rank(one) - rank(other))
        .filter(({ count }) => isOffered || count > 0)
        .map(reaction => {
          const { emoji, count, reactedByCurrentUser: isGiven } = reaction;
          return (
            <button
              key={emoji}
              type="button"
              aria-label={t(isGiven ? 'episode.unreact' : 'episode.react', { emoji })}
              aria-pressed={isGiven}
              disabled={!isOffered && !isGiven}
              onClick={() => void toggle(reaction)}
            >
              <EmojiGlyph emoji={emoji} />
              {count > 0 && count}
            </button>
          );
        })}
    </div>
  );
}
