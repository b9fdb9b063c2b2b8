import { deriveStore } from '#core/state/deriveStore.ts';
import { sidebarFoot } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { view } from '#shell/navigation/view.ts';
import { roomMarks } from '#voice/rooms/roomMarks.ts';
import { roomScreens } from '#voice/rooms/roomScreens.ts';
import { meetingScreen } from './screen/meetingScreen.ts';
import { arrivalNews } from './session/arrivalNews.ts';
import { closingQuestion } from './session/closingQuestion.ts';
import { meetingSession } from './session/meetingSession.ts';
import { rightsNews } from './session/rightsNews.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** The person's one meeting, from the way in to its end. Whoever goes elsewhere stays in it. */
    meeting: object;
  }
}

const isInMeetingElsewhere = kept('isInMeetingElsewhere', ({ use, navigation }) =>
  deriveStore(
    { meeting: use(meetingSession), place: navigation },
    ({ meeting, place }) => meeting.insideSince !== null && place.view !== 'meeting',
  ),
);

const isWaitingElsewhere = kept('isWaitingForMeetingElsewhere', ({ use, navigation }) =>
  deriveStore(
    { meeting: use(meetingSession), place: navigation },
    ({ meeting, place }) => meeting.phase === 'waiting' && place.view !== 'meeting',
  ),
);

export const feature: Feature = {
  name: 'meetings',
  keeps: [meetingSession, meetingScreen, closingQuestion, rightsNews, arrivalNews],
  adds: [
    add(sidebarFoot, 19, {
      name: 'meetingPeek',
      load: async () => (await import('./workspace/ConnectedMeetingMiniCard.tsx')).ConnectedMeetingMiniCard,
      when: isInMeetingElsewhere,
    }),
    add(sidebarFoot, 19, {
      name: 'meetingDoor',
      load: async () => (await import('./waiting/WaitingBar.tsx')).WaitingBar,
      when: isWaitingElsewhere,
    }),
    add(roomMarks, 5, {
      name: 'meetingCompany',
      load: async () => (await import('./workspace/CompanyMark.tsx')).CompanyMark,
      when: isInMeetingElsewhere,
    }),
    add(roomScreens, 10, {
      place: 'meeting',
      isOpen: ({ use }) => use(meetingSession).getSnapshot().insideSince !== null,
      share: ({ use }, start) => use(meetingSession).service?.shareScreen(start) ?? start(),
    }),
  ],
  shows: [
    view('meeting', {
      load: async () => (await import('./workspace/MeetingWorkspace.tsx')).MeetingWorkspace,
      isPanel: true,
      bringsTitleBar: true,
    }),
  ],
};
