import type { Feature } from '#shell/kernel/feature.ts';
import { view } from '#shell/navigation/view.ts';
import { meetingSession } from './session/meetingSession.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** The person's one meeting, from the way in to its end. Whoever goes elsewhere stays in it. */
    meeting: object;
  }
}

export const feature: Feature = {
  name: 'meetings',
  keeps: [meetingSession],
  shows: [view('meeting', { isPanel: true, bringsTitleBar: true })],
};
