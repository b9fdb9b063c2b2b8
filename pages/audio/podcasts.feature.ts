import { auditedKinds } from '#communities/audit/auditedKinds.ts';
import { reportedKinds } from '#communities/reports/reportedKinds.ts';
import { linkedItems } from '#communities/structure/linkedItems.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { view } from '#shell/navigation/view.ts';
import { opensFirst, shownAsCommunity } from './entrance/heardCommunity.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /**
     * Shows the community that is selected in the community store, at the part or episode that its memory names. Those
     * who make the podcast may also come to edit an episode, or with "new" to begin one.
     */
    podcastCommunity: { readonly editing?: string };
  }
}

export const feature: Feature = {
  name: 'podcasts',
  shows: [
    view('podcastCommunity', {
      ...shownAsCommunity,
      load: async () => (await import('./podcasts/PodcastCommunityShell.tsx')).PodcastCommunityShell,
      entry: { key: 'podcasts', order: 60, icon: 'headphones', section: 'primary', ...opensFirst('podcast') },
    }),
  ],
  adds: [
    add(linkedItems, 20, {
      kind: 'podcast',
      load: async () => (await import('./podcasts/countLinkedItems.ts')).countLinkedItems,
    }),
    add(auditedKinds, 20, {
      targetTypes: [
        'podcast_episode',
        'podcast_episode_publish',
        'podcast_episode_unpublish',
        'podcast_episode_archive',
        'podcast_episode_delete',
      ],
      words: async () => (await import('./podcasts/AuditedEpisode.tsx')).AuditedEpisode,
    }),
    add(reportedKinds, 10, {
      targetTypes: ['podcast_episode', 'podcast_comment'],
      open: async (...source) => (await import('./podcasts/openReported.ts')).openReported(...source),
      subject: async () => (await import('./podcasts/ReportedTitle.tsx')).ReportedTitle,
      remedy: async () => (await import('./podcasts/ReportRemedy.tsx')).ReportRemedy,
    }),
  ],
};
