import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { keptSession } from '#shell/kernel/keptSession.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { idleMeeting, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { awayFromWindow } from './awayFromWindow.ts';
import type { MeetingService } from './meetingOperations.ts';

/** The one meeting that the signed-in person may be in, whatever screen they look at. It ends with the sign-in. */
export const meetingSession = keptSession<MeetingSessionSnapshot, MeetingService>(
  'meetingSession',
  idleMeeting,
  async shell => {
    const { createMeetingService } = await import('./meetingService.ts');
    const { getSnapshot: isAway } = shell.use(awayFromWindow);
    return snapshot => createMeetingService({ ...serviceBackend, snapshot, voice: shell.use(voiceSession), isAway });
  },
);
