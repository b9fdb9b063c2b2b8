import { eventParts } from '#communities/planner/eventParts.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';

export const feature: Feature = {
  name: 'meetingHistory',
  adds: [
    add(eventParts, 10, {
      name: 'meetingHistory',
      load: async () => (await import('./CommunityMeetings.tsx')).CommunityMeetings,
    }),
  ],
};
