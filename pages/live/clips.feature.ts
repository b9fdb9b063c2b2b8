import { discoveryShelves } from '#communities/discovery/discoveryNews.ts';
import { discoverySources } from '#communities/discovery/discoverySources.ts';
import { communityClips } from '#communities/surfaces/communityHomePlaces.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { profileParts, profileSections } from '#people/profile/profilePlaces.ts';
import { settingsPieces } from '#settings/dialog/settingsPages.ts';
import { banners } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { clipsAvailable as clipsAreAvailable } from '#shell/navigation/destinations.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import { view } from '#shell/navigation/view.ts';
import { endedBroadcast } from './broadcast/endedBroadcast.ts';
import { clipsAvailable } from './clips/clipsAvailable.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    clips: { readonly clipId?: string };
  }
}

/** Not where that stream has ended before their eyes: its summary leads there, too. */
const hasUndecidedRecording = kept('hasUndecidedRecording', ({ use, navigation }) =>
  deriveStore(
    { id: use(endedBroadcast), place: navigation },
    ({ id, place }) =>
      id !== null && !(place.view === 'live' && [place.studioSessionId, place.liveSessionId].includes(id)),
  ),
);

/** Where there are none, nothing leads to them. */
const ways = [
  followLink('clips', ({ navigation }, { clipId }) => navigation.open({ view: 'clips', clipId })),
  add(banners, 45, {
    name: 'endedBroadcast',
    when: hasUndecidedRecording,
    load: async () => (await import('./replays/EndedBroadcastBanner.tsx')).EndedBroadcastBanner,
  }),
  add(profileSections, 20, {
    name: 'clips',
    load: async () => (await import('./clipLibrary/ConnectedProfileMedia.tsx')).ConnectedProfileMedia,
  }),
  add(profileParts, 30, {
    tab: 'clips',
    name: 'clips',
    load: async () => (await import('./clipLibrary/MediaPart.tsx')).MediaPart,
  }),
  add(settingsPieces, 30, {
    section: 'Privacy & Safety',
    name: 'recordings',
    load: async () => (await import('./replays/RecordingSettings.tsx')).RecordingSettings,
  }),
  add(discoverySources, 20, {
    group: 'clips',
    read: async (...asked) => (await import('./clipLibrary/readPublicClips.tsx')).readPublicClips(...asked),
  }),
  add(discoveryShelves, 20, {
    name: 'clips',
    load: async () => (await import('./clipLibrary/PublicClips.tsx')).PublicClips,
  }),
  add(communityClips, 10, {
    name: 'clips',
    load: async () => (await import('./clipLibrary/ConnectedCommunityClips.tsx')).ConnectedCommunityClips,
  }),
];

export const feature: Feature = {
  name: 'clips',
  shows: [
    view('clips', {
      load: async () => (await import('./host/ClipsHost.tsx')).ClipsHost,
      route: ['/clips', 'clipId'],
      entry: { key: 'clips', order: 80, icon: 'play', section: 'primary' },
    }),
  ],
  provides: [provide(clipsAreAvailable, clipsAvailable)],
  adds: clipsAvailable() ? ways : [],
};
