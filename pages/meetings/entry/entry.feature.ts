import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { meetingEntrance } from '#shell/navigation/navigationServices.ts';
import { meetingEntry } from '../screen/meetingPlaces.ts';
import { enterMeeting } from './enterMeeting.ts';

export const feature: Feature = {
  name: 'meetingEntry',
  provides: [provide(meetingEntrance, enterMeeting)],
  adds: [add(meetingEntry, 10, { name: 'entry', load: async () => (await import('./EntryScreen.tsx')).EntryScreen })],
};
