import type { Feature } from '#shell/kernel/feature.ts';
import { liveShareCount } from '#shell/navigation/badgeFacts.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import { view } from '#shell/navigation/view.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    clips: { readonly clipId?: string };
    live: {
      readonly liveSessionId?: string;
      readonly replayId?: string;
      /** The clip that the replay was opened from. */
      readonly sourceClipId?: string;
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
      address: ({ liveSessionId }) => liveSessionId && `/live-now/${liveSessionId}`,
      route: ['/live', 'replayId', 'sourceClipId', 'studioSessionId', 'goLive'],
      entry: { key: 'live', order: 70, icon: 'live', section: 'primary', badge: ({ use }) => use(liveShareCount) },
    }),
    view('clips', {
      route: ['/clips', 'clipId'],
      entry: { key: 'clips', order: 80, icon: 'play', section: 'primary' },
    }),
  ],
  adds: [
    followLink('clips', ({ navigation }, { clipId }) => navigation.open({ view: 'clips', clipId })),
    followLink('liveNow', ({ navigation }, { liveSessionId }) => navigation.open({ view: 'live', liveSessionId })),
  ],
};
