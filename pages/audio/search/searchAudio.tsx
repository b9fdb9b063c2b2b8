/*
 * Turns what was typed in the palette into results that can be opened. Hits from the audio search
 * are filtered by enabled kinds and blocked people, ranked by how well their titles fit, and then
 * given a label, an icon and an action. A failed search is handed on as it is.
 */
import { communityStore } from '#communities/joined/communityStore.ts';
import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { fitWords, toPlainWords } from '#core/identifiers/fitWords.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import type { PaletteSource } from '#shell/surfaces/paletteSources.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { openSeries } from '../podcasts/openSeries.ts';
import { audioSearch, type FoundAudio } from './audioSearch.ts';

const shortest = 2;

const kinds = {
  broadcast: { community: 'radio', group: 'Radio', icon: 'broadcast' },
  episode: { community: 'podcast', group: 'Podcasts', icon: 'headphones' },
  series: { community: 'podcast', group: 'Podcasts', icon: 'stack' },
} as const;

/** Finds broadcasts, episodes and series, those that are named so first. */
export const searchAudio: PaletteSource = async (query, _, shell) => {
  // Spaces around the query don't count: a single letter between spaces gives an empty list
  // without asking the backend.
  if (query.trim().length < shortest) return { ok: true, data: [] };
  const answer = await audioSearch.find(query);
  if (!answer.ok) return answer;
  const words = toPlainWords(query).split(' ');
  const fitOf = ({ title }: FoundAudio) => fitWords(words, [toPlainWords(title)]);
  const blocked = shell.use(blockedUserIds).getSnapshot();
  // Sorting is stable, so hits that fit equally well, such as those found only by notes or
  // comments, keep the order of the search.
  const results = answer.data
    .filter(({ type, userId }) => isCommunityKindEnabled(kinds[type].community) && !blocked.includes(userId ?? ''))
    .toSorted((one, other) => fitOf(other) - fitOf(one))
    .map(found => ({
      id: found.id,
      group: kinds[found.type].group,
      label: found.title,
      detail: shell.use(communityStore).find(found.communityId)?.name,
      start: <Icon name={kinds[found.type].icon} size={18} />,
      run: () => void open(shell, found),
    }));
  return { ok: true, data: results };
};

/**
 * A series is opened through its community alone, while episodes and broadcasts are also addressed
 * by their own id.
 */
function open(shell: Shell, { type, id, communityId }: FoundAudio): Promise<unknown> {
  if (type === 'series') return openSeries(shell, communityId);
  return openDeepLink(
    shell,
    type === 'episode'
      ? { type: 'podcast', communityId, episodeId: id }
      : { type: 'radio', communityId, sessionId: id },
  );
}
