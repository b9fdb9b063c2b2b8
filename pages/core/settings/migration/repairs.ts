import { isRecord } from '../../values/isRecord.ts';
import { parseDate } from '../../values/parseDate.ts';

const longestDraft = 4_000;

/** Each of these answers the text to keep, or raises an error for one that can't be kept. */

export function repairDrafts(text: string): string {
  const drafts: unknown = JSON.parse(text);
  if (!isRecord(drafts)) throw new Error('invalid draft map');
  const kept = Object.entries(drafts).flatMap(([key, draft]) => {
    const place = toDraftPlace(key);
    if (!place || !isRecord(draft) || typeof draft.text !== 'string' || !draft.text.trim()) return [];
    const updatedAt = parseDate(draft.updatedAt) ? draft.updatedAt : new Date(0).toISOString();
    return [[place, { ...draft, text: draft.text.slice(0, longestDraft), updatedAt }]];
  });
  return JSON.stringify(Object.fromEntries(kept));
}

export function checkRemoteConfig(text: string): string {
  const cache: unknown = JSON.parse(text);
  if (isRecord(cache) && cache.schemaVersion === 1 && typeof cache.cachedAt === 'number') return text;
  throw new Error('The remote configuration is of another version.');
}

/** Once a draft's key was only its community and channel. */
function toDraftPlace(key: string): string | undefined {
  if (key.startsWith('dm:')) return key;
  const [communityId, channelId, ...rest] = key.split(':');
  if (channelId !== undefined && !rest.length) return `community:${communityId}:channel:${channelId}`;
  return communityId === 'community' ? key : undefined;
}
