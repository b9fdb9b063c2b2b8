/*
 * Registers the live view with its address, route and navigation entry, and adds two ways into
 * streaming: an action on profiles and a link that opens a stream by its id. The view and the
 * action load their components on demand.
 */
import { channelActions } from '#people/profile/profilePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { liveShareCount } from '#shell/navigation/badgeFacts.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import type { Place } from '#shell/navigation/places.ts';
import { view } from '#shell/navigation/view.ts';

/**
 * Merges live into the shared Places interface, so that the type checker knows this view and its
 * parameters wherever places are used.
 */
declare module '#shell/navigation/places.ts' {
  interface Places {
    live: {
      readonly liveSessionId?: string;
      readonly replayId?: string;
      readonly replayTitle?: string;
      /** The clip that the replay was opened from. */
      readonly sourceClipId?: string;
      /** Where the recording was opened. */
      readonly returnTo?: Place;
      readonly studioSessionId?: string;
      readonly goLive?: boolean;
    };
  }
}

export const feature: Feature = {
  name: 'streams',
  shows: [
    view('live', {
      load: async () => (await import('./host/LiveHost.tsx')).LiveHost,
      // Only a place with a session gets a path: the id abc gives /live-now/abc, and without an id
      // there is none.
      address: ({ liveSessionId }) => liveSessionId && `/live-now/${liveSessionId}`,
      route: ['/live', 'replayId', 'sourceClipId', 'studioSessionId', 'goLive'],
      entry: {
        key: 'live',
        order: 70,
        icon: 'live',
        section: 'primary',
        flag: 'enableLiveNowDiscovery',
        badge: ({ use }) => use(liveShareCount),
      },
    }),
  ],
  adds: [
    add(channelActions, 10, {
      name: 'goLive',
      load: async () => (await import('./liveNow/GoLiveFromProfile.tsx')).GoLiveFromProfile,
    }),
    followLink('liveNow', ({ navigation }, { liveSessionId }) => navigation.open({ view: 'live', liveSessionId })),
  ],
};
