import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { meetingAside } from '../screen/meetingPlaces.ts';

export const feature: Feature = {
  name: 'meetingAside',
  adds: [
    add(meetingAside, 10, {
      name: 'aside',
      load: async () => (await import('./MeetingRightDock.tsx')).MeetingRightDock,
    }),
  ],
};
