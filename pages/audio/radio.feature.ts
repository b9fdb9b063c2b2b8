import { auditedKinds } from '#communities/audit/auditedKinds.ts';
import { linkedItems } from '#communities/structure/linkedItems.ts';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { view } from '#shell/navigation/view.ts';
import { opensFirst, shownAsCommunity } from './entrance/heardCommunity.ts';
import { radioLive } from './live/radioLive.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** Shows the community that is selected in the community store, at the part or broadcast that its memory names. */
    radioCommunity: object;
  }
}

export const feature: Feature = {
  name: 'radio',
  start(shell) {
    if (!isReleaseFeatureEnabled('radio')) return undefined;
    const following = Promise.all([
      import('./reminders/remindOfBroadcasts.ts').then(({ remindOfBroadcasts }) => remindOfBroadcasts(shell)),
      import('./live/followLiveBroadcasts.ts').then(({ followLiveBroadcasts }) => followLiveBroadcasts(shell)),
    ]);
    return async () => {
      for (const stop of await following) stop();
    };
  },
  shows: [
    view('radioCommunity', {
      ...shownAsCommunity,
      load: async () => (await import('./radio/RadioCommunityShell.tsx')).RadioCommunityShell,
      entry: {
        key: 'radio',
        order: 50,
        icon: 'volume',
        section: 'primary',
        badge: ({ use }) => use(radioLive),
        ...opensFirst('radio'),
      },
    }),
  ],
  adds: [
    add(linkedItems, 10, {
      kind: 'radio',
      load: async () => (await import('./radio/countLinkedItems.ts')).countLinkedItems,
    }),
    add(auditedKinds, 10, {
      targetTypes: [
        'radio_session_create',
        'radio_session_update',
        'radio_session_status',
        'radio_listener',
        'radio_host_assignment',
        'radio_host_removal',
      ],
      words: async () => (await import('./radio/AuditedBroadcast.tsx')).AuditedBroadcast,
    }),
  ],
};
