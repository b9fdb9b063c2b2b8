import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import type { Feature } from '#shell/kernel/feature.ts';

const profile = 'link-preview:profile:';
const everyLink = 'link-preview:url:';

/** Which previews a page event makes stale, by the beginning of their keys. Its detail says whom it is about. */
const stale: Record<string, (about: Partial<Record<'userId' | 'communityId' | 'eventId', string>>) => string[]> = {
  'zuvan:public-handle-changed': ({ userId }) => [...(userId ? [profile + userId] : []), everyLink],
  'zuvan:profile-media-updated': ({ userId }) => (userId ? [profile + userId] : []),
  'zuvan:profile-privacy-changed': () => [profile, everyLink],
  'zuvan:blocks-changed': () => [profile, everyLink],
  'zuvan:public-address-changed': ({ communityId, eventId }) => [
    ...(communityId ? [`link-preview:community:${communityId}`] : []),
    ...(eventId ? [`link-preview:event:${eventId}`] : []),
    everyLink,
  ],
};

/** Keeps previews honest, and leads from a profile that can't be found to the search for people. */
export const feature: Feature = {
  name: 'linkPreviews',
  start(shell) {
    const ending = new AbortController();
    const { signal } = ending;
    for (const [name, list] of Object.entries(stale)) {
      const drop = (event: Event) => {
        const about = event instanceof CustomEvent ? event.detail : null;
        for (const prefix of list(about ?? {})) requestDiscipline.invalidatePrefix(prefix);
      };
      addEventListener(name, drop, { signal });
    }
    addEventListener('zuvan:profile-preview-search', () => void shell.navigation.open({ view: 'friends', query: '' }), {
      signal,
    });
    return () => ending.abort();
  },
};
